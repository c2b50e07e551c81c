// Votes at owners' meetings: subjects, results, vote codes. The newer calls of the same meetings: poll.ts.
import { requestClient } from '@/common/utils/request'

// --- Subjects and their statistics

export const voteOrgSubjectNewListPath = '/vote/org/subject/new/list.do'
export const votePartyQuerySrSubjectDetailPath = '/vote/party/querySrSubjectDetail.do'
export const votePartyGetNewVoteNumAreaReportPath = '/vote/party/getNewVoteNumAreaReport.do'
export const votePartyGetNewFromMostReportConfigPath = '/vote/party/getNewFromMostReportConfig.do'
export const voteBaseGetActivityDataPath = '/vote/base/getActivityData.do'

export const fetchSrSubjectDetail = <T = unknown>(subjectInsId: number | string) => requestClient.get<T>(votePartyQuerySrSubjectDetailPath, { subjectInsId })
export const fetchVoteActivityData = <T = unknown>(subjectInsId: number | string) => requestClient.get<T>(voteBaseGetActivityDataPath, { subjectInsId })

// --- A voter's ballot

export const votePartyGetVoterVoteResultPath = '/vote/party/getVoterVoteResult.do'
export const votePartyClearVoterVotePath = '/vote/party/clearVoterVote.do'
export const votePartyDelVoterChoicesPath = '/vote/party/delVoterChoices.do'
export const votePartyUserVoiceOffLineVotePath = '/vote/party/userVoiceOffLineVote.do'

// --- Vote codes

export const voteBaseGetRandOffLineCodePath = '/vote/base/getRandOffLineCode.do'
export const ballotDmSubjectVoteCodeCheckPath = '/ballot/dm/subject/vote/code/check'
export const votesPartyCheckVoteCodeAndGetSelfPath = '/votes/party/checkVoteCodeAndGetSelf.do'
export const votesPartyHandleErrDataPath = '/votes/party/handleErrData.do'
