// Teamwork: reports of a project.

// --- Reports of a project

export const teamworkTkProjectAuthNocheckCountPath = '/teamwork/tk/project/auth/nocheck/count'
export const teamworkTkProjectReportAuthListPath = '/teamwork/tk/project/report/auth/list'
export const teamworkTkProjectReportAuthModifyPath = '/teamwork/tk/project/report/auth/modify'

// --- Files of a project

export const teamworkTkProjectFileListPath = '/teamwork/tk/project/file/list'
export const teamworkTkProjectFileAddPath = '/teamwork/tk/project/file/add'
export const teamworkTkProjectFileModifyPath = '/teamwork/tk/project/file/modify'
export const teamworkTkProjectFileDelPath = '/teamwork/tk/project/file/del'
export const teamworkTkProjectFileTagListPath = '/teamwork/tk/project/file/tag/list'
