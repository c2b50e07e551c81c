// Teamwork: schedules and vehicles, reports and ratings.

// --- Schedules

export const teamworkTkUserOrgGroupListPath = '/teamwork/tk/user/org/group/list'
export const teamworkTkWorkScheduleListPath = '/teamwork/tk/work/schedule/list'
export const teamworkTkWorkScheduleDelPath = '/teamwork/tk/work/schedule/del'
export const teamworkTkWorkScheduleAddPath = '/teamwork/tk/work/schedule/add'
export const teamworkTkWorkScheduleDetailPath = '/teamwork/tk/work/schedule/detail'
export const teamworkTkWorkScheduleModifyPath = '/teamwork/tk/work/schedule/modify'
export const teamworkTkWorkScheduleContentGetPath = '/teamwork/tk/work/schedule/content/get'
export const teamworkTkScheduleTypeListPath = '/teamwork/tk/schedule/type/list'
export const teamworkTkScheduleNodeRelatePath = '/teamwork/tk/schedule/node/relate'
export const teamworkTkContentScheduleRelateAddPath = '/teamwork/tk/content/schedule/relate/add'
export const teamworkTkScheduleVisibilityGetPath = '/teamwork/tk/schedule/visibility/get'

// --- Vehicles

export const teamworkTkCarListPath = '/teamwork/tk/car/list'
export const teamworkTkScheduleCarIllegallyListPath = '/teamwork/tk/schedule/car/illegally/list'
export const teamworkTkScheduleCarListPath = '/teamwork/tk/schedule/car/list'
export const teamworkTkScheduleCarIllegallyDealPath = '/teamwork/tk/schedule/car/illegally/deal'
export const teamworkTkScheduleCarUsePath = '/teamwork/tk/schedule/car/use'
export const teamworkTkScheduleCarReturnPath = '/teamwork/tk/schedule/car/return'
export const teamworkTkCarUseStatisticsPath = '/teamwork/tk/car/use/statistics'
export const teamworkTkCarUsePagePath = '/teamwork/tk/car/use/page'
export const teamworkTkProjectCarOverviewPath = '/teamwork/tk/project/car/overview'
export const teamworkTkProjectCarStatisticsPath = '/teamwork/tk/project/car/statistics'

// --- Staff and their tags

export const teamworkTkTagListPath = '/teamwork/tk/tag/list'
export const teamworkTkTagAddPath = '/teamwork/tk/tag/add'
export const teamworkTkTagUserListPath = '/teamwork/tk/tag/user/list'
export const teamworkTkTagDelBatchPath = '/teamwork/tk/tag/del/batch'
export const teamworkTkTagModifyPath = '/teamwork/tk/tag/modify'
export const teamworkTkTagUserRelateModifyPath = '/teamwork/tk/tag/user/relate/modify'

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
