// Teamwork: reports of a project.

// --- Reports of a project

export const teamworkTkProjectReportConfigPath = '/teamwork/tk/project/report/config'
export const teamworkTkProjectReportConfigSetPath = '/teamwork/tk/project/report/config/set'
export const teamworkTkProjectDailyReportViewPath = '/teamwork/tk/project/daily/report/view'
export const teamworkTkProjectDailyReportPagePath = '/teamwork/tk/project/daily/report/page'
export const teamworkTkProjectDailyReportDetailPath = '/teamwork/tk/project/daily/report/detail'
export const teamworkTkProjectDailyReportAddPath = '/teamwork/tk/project/daily/report/add'
export const teamworkTkProjectDailyReportModifyPath = '/teamwork/tk/project/daily/report/modify'
export const teamworkTkProjectTodayReportPath = '/teamwork/tk/project/today/report'
export const teamworkTkProjectAuthNocheckCountPath = '/teamwork/tk/project/auth/nocheck/count'
export const teamworkTkProjectReportAuthListPath = '/teamwork/tk/project/report/auth/list'
export const teamworkTkProjectReportAuthModifyPath = '/teamwork/tk/project/report/auth/modify'

// --- Files, members and meetings of a project

export const teamworkTkProjectFileListPath = '/teamwork/tk/project/file/list'
export const teamworkTkProjectFileAddPath = '/teamwork/tk/project/file/add'
export const teamworkTkProjectFileModifyPath = '/teamwork/tk/project/file/modify'
export const teamworkTkProjectFileDelPath = '/teamwork/tk/project/file/del'
export const teamworkTkProjectFileTagListPath = '/teamwork/tk/project/file/tag/list'
export const teamworkTkProjectMemberListPath = '/teamwork/tk/project/member/list'
export const teamworkTkProjectSubjectRelatePath = '/teamwork/tk/project/subject/relate'
