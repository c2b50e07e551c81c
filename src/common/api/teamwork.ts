// Teamwork: reports and ratings of a project.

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

// --- Ratings and summary

/** A GET, although it changes the switch. */
export const teamworkTkProjectEvaluationSwitchChangePath = '/teamwork/tk/project/evaluation/switch/change'
export const teamworkTkProjectEvaluationDetailPath = '/teamwork/tk/project/evaluation/detail'
export const teamworkTkProjectUserEvaluationListPath = '/teamwork/tk/project/user/evaluation/list'
export const teamworkTkProjectEvaluationDimensionsPath = '/teamwork/tk/project/evaluation/dimensions'
export const teamworkTkProjectEvaluationAddPath = '/teamwork/tk/project/evaluation/add'
export const teamworkTkMemberEvaluationStatusChangePath = '/teamwork/tk/member/evaluation/status/change'
export const teamworkTkUserEvaluationDelPath = '/teamwork/tk/user/evaluation/del'
export const teamworkTkProjectEvaluationMemberPath = '/teamwork/tk/project/evaluation/member'
export const teamworkTkUserEvaluationDetailPath = '/teamwork/tk/user/evaluation/detail'
export const teamworkTkProjectEvaluationModifyPath = '/teamwork/tk/project/evaluation/modify'
export const teamworkTkProjectSummarizeModifyPath = '/teamwork/tk/project/summarize/modify'
export const teamworkTkProjectSummarizeDetailPath = '/teamwork/tk/project/summarize/detail'
