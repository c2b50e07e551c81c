// The older service for owners' meetings: subjects, results and vote codes. The newer service for the same meetings is in `poll.ts`.
import { requestClient } from '@/common/utils/request'

// --- Subjects and their statistics

export const voteOrgSubjectNewListPath = '/vote/org/subject/new/list.do'
export const votePartyQuerySrSubjectDetailPath = '/vote/party/querySrSubjectDetail.do'
export const votePartyGetNewVoteNumAreaReportPath = '/vote/party/getNewVoteNumAreaReport.do'
export const votePartyGetNewFromMostReportConfigPath = '/vote/party/getNewFromMostReportConfig.do'

type Id = number | string

/** Votes so far. Percentages are numbers without "%". */
export interface VoteActivitySummary {
  hasVotePercent: number
  hasVoteAreaPercent: number
  /** Counts for the states of the voters, in this order: not joined, joined without a vote, voted, voted and not yet counted. */
  analysisData?: { totalPeople: number; totalArea: number; peoplePercent: number; areaPercent: number }[] | null
}

export interface SrSubjectDetail {
  subjectInsName: string
  imgUrl: string
  voteAreaName: string
  publishChannelName: string
  authLevelName: string
  totalPeople: number
  totalArea: number
  extInfo?: { contactInfo?: { name: string; phoneNum: string } | null } | null
  /** 1: a signature is required. */
  needSign: number
  srVoteAndChoices?: SrVoteAndChoice[] | null
}

/** A topic with its choices. */
export interface SrVoteAndChoice {
  voteId: Id
  voteTopic: string
  /** Buttons of each choice: 1 agree, object and abstain; 2 agree and object; 3 agree. */
  buttonType: number
  /** `true`: the topic has this button, which answers the whole topic at once. */
  fromMostButton: boolean
  allOpposeButton: boolean
  allWaiverButton: boolean
  minSelectNum: number
  maxSelectNum: number
  /** Lowest and highest number of options on which a voter takes a stance. If both are equal, the voter must take a stance. */
  minNum: number
  maxNum: number
  setting?: { partyMembersMinSelect: number; partyMembersMaxSelect: number } | null
  srVoteChoiceList?: { choiceImgUrl: string; choiceValue: string; choiceDescText: string }[] | null
}

/** The rules of counting; `TopicResultConfig` of the newer service tells what they mean. */
export interface FromMostReportConfig {
  joinNotCycleBasic: boolean
  joinNotCycleFromMost: boolean
  joinNotCycleToAbandon: boolean
  passiveToToAbandon: boolean
  passiveFromMost: boolean
  joinVoteFromMost: boolean
  allChoiceItemFromMost: boolean
  choiceAgreeSort: boolean
}

export interface VoteResultReport {
  voteName: string
  /** 2: one bar chart of all choices; else one pie for each choice. */
  voteType: number
  /** Votes counted with the majority. */
  takeVoteNum: number
  choiceReportLst?: ChoiceReport[] | null
}

export interface ChoiceReport {
  choiceName: string
  voteRightNum: number
  voteRightNumPercent: number
  /** In m². */
  voteRightArea: number
  voteRightAreaPercent: number
  noChoiceNum: number
  agreeNum: number
  disAgreeNum: number
  abandonNum: number
}

/** Returns a list whose only row is the activity. */
export const fetchVoteActivitySummary = (subjectInsId: Id) =>
  requestClient.post<{ rstLst?: VoteActivitySummary[] | null }>(voteOrgSubjectNewListPath, {
    voteStatus: 0,
    pageNo: 1,
    pageSize: 1,
    subjectInsId,
  })
export const fetchSrSubjectDetail = (subjectInsId: Id) =>
  requestClient.get<SrSubjectDetail>(votePartyQuerySrSubjectDetailPath, { subjectInsId })
export const fetchFromMostReportConfig = (subjectInsId: Id) =>
  requestClient.get<FromMostReportConfig>(votePartyGetNewFromMostReportConfigPath, { subjectInsId })
/** Returns the result of a topic, counted by the rules in the query. */
export const fetchVoteResultReport = (query: FromMostReportConfig & { subjectInsId: Id; voteId: Id }) =>
  requestClient.get<{ reportData?: { voteResultLst?: VoteResultReport[] | null } | null }>(votePartyGetNewVoteNumAreaReportPath, {
    ...query,
    channel: 1,
    isNotConfig: false,
  })

// --- A voter's ballots

export const votePartyGetVoterVoteResultPath = '/vote/party/getVoterVoteResult.do'
export const votePartyClearVoterVotePath = '/vote/party/clearVoterVote.do'
export const votePartyDelVoterChoicesPath = '/vote/party/delVoterChoices.do'

export interface VoterBallot {
  voteCode: string
  /** In words. */
  channel: string
  /** 0: the ballot holds no choices. */
  state: number
  dataList?: VoterAnswer[] | null
}

/** Answer of a ballot to one topic. */
export interface VoterAnswer {
  voteId: Id
  voteCode: string
  /** 2 with the majority, 3 not with it. */
  fromMostCode?: number
  voterChoiceList?: VoterChoice[] | null
}

export interface VoterChoice {
  choiceId: Id
  /** 0 not counted yet, 1 agree, 2 object, 3 abstain, 4 nothing chosen, 5 void. */
  status: number
  choiceStatus: string
}

export const listVoterBallots = (voterId: Id) => requestClient.get<VoterBallot[] | null>(votePartyGetVoterVoteResultPath, { voterId })
export const clearVoterBallots = (voterId: Id) => requestClient.post(votePartyClearVoterVotePath, { voterId })
export const voidVoterBallot = (body: { voteCode: string; subjectInsId: Id }) => requestClient.post(votePartyDelVoterChoicesPath, body)

// --- Vote codes

export const votesPartyCheckVoteCodeAndGetSelfPath = '/votes/party/checkVoteCodeAndGetSelf.do'
export const votesPartyHandleErrDataPath = '/votes/party/handleErrData.do'

/** The voter to whom a vote code is bound. */
export interface VoterOfCode {
  voteCode: string
  voterName: string
  totalHouseName: string
  voterStatus: string
  /** How the last visit ended, in words. */
  lastVisitCode: string
  lastVisitTime: string
  /** The title of the activity. */
  subTitle: string
}

export interface VoteCodeRelease {
  opId: Id
  subjectInsId: Id
  /** JSON text of a list of codes. */
  voteCodeLst: string
  /** New state of the voter: "0" stays as it is, "1" not attended, "2" attended without a vote, "4" voted and not yet counted. */
  voterStatus: string
}

export const getVoterOfCode = (subjectInsId: Id, voteCode: string) =>
  requestClient.get<VoterOfCode>(votesPartyCheckVoteCodeAndGetSelfPath, { subjectInsId, voteCode })
export const releaseVoteCode = (body: VoteCodeRelease) => requestClient.post(votesPartyHandleErrDataPath, { ...body, channel: 1 })
