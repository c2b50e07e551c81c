// Voters of an owners' meeting: visits at their doors, and the records of their votes.

// --- Visits

export const visitHousePagePath = '/poll/visit/house/page'
export const visitHouseListPath = '/poll/visit/house/list'
export const voteElectorDetailPath = '/poll/vote/elector/detail'
export const electorHouseTagListPath = '/poll/elector/house/tag/list'
export const electorVisitRecordPath = '/poll/elector/visit/record'
export const visitGoHouseSavePath = '/poll/visit/goHouse/save'
export const visitOwnerQueryPath = '/poll/visit/owner/query'
export const visitOwnerChangePath = '/poll/visit/owner/change'
export const visitOfflineStatePath = '/poll/visit/offline/state'
export const visitOfflineOpPath = '/poll/visit/offline/op'
export const pollVisitVoiceUrlAddPath = '/poll/visit/voice/url/add'
export const votePrizeQueryPath = '/poll/vote/prize/query'
export const votePrizeFinishPath = '/poll/vote/prize/finish'

// --- Votes

export const voteExecOfflinePath = '/poll/vote/exec/offline'
export const voteExecCustomPath = '/poll/vote/exec/custom'
export const voteRecordPagePath = '/poll/vote/record/page'
export const voteRecordClearPath = '/poll/vote/record/clear'
export const subjectVoteDetailPath = '/poll/subject/vote/detail'
export const electorInfoGetPath = '/poll/elector/info/get'
export const electorJoinRecordListPath = '/poll/elector/join/record/list'
export const electorJoinCodeBindPath = '/poll/elector/join/code/bind'
export const joinCodeInvalidTypeListPath = '/poll/vote/joincode/invalid/type/list'
