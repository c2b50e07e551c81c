// How an owners' meeting stands: its progress, the result of each topic with the rules of counting, and the turnout in each building.
import { requestClient } from '@/common/utils/request'

// --- Progress

export const subjectVoteReportPath = '/poll/manage/subject/vote/report'

/** Turnout of one group of voters, with the titles of all topics on which this group votes. */
export interface SubjectVoteProgress {
  topicTitles: string[]
  /** Group of people who may vote. */
  electorScope: string
  totalRights: number
  /** Areas are in m². */
  totalRightsArea: number
  /** Turnout by votes and by area, such as "45.50%". */
  votePercent: string
  areaPercent: string
  voteCount: number
  voteArea: number
  /** Votes and area that are still missing for the required two thirds. */
  rightReachStandard: number
  buildReachStandard: number
  joinReports?: JoinReport[] | null
}

export interface JoinReport {
  /** 1 not joined, 2 joined without a vote, 3 voted, 4 voted and not yet counted. */
  status: number
  statusText: string
  /** Number of voters in this state, and their percentage: "120/45.50%". The area has the same form. */
  rightsAndPercent: string
  buildAreaAndPercent: string
}

export const fetchVoteProgress = (subjectCode: string) =>
  requestClient.get<{ reportList?: SubjectVoteProgress[] | null } | null>(subjectVoteReportPath, { subjectCode })

// --- Result of a topic

export const securityLockStatusPath = '/poll/subject/security/lock/status'
export const voteResultCalculatePath = '/poll/vote/result/calculate'

const resultReportCode = '100020117'

/**
 * Kinds of votes. `noSelect`: nothing chosen for this option; `allNoSelect`: nothing in the whole topic; `most`, `noMost`: with the
 * majority or not; `noRecycle`: ballot not returned.
 */
export type ResultKind = 'agree' | 'disagree' | 'abandon' | 'noSelect' | 'invalid' | 'allNoSelect' | 'most' | 'noMost' | 'noRecycle'
export type ResultChannel = 'online' | 'offline' | 'voice' | 'sms' | 'yzk'

/** Number of voters, and the total area of their houses in m². */
export interface ResultTally {
  count: number
  area: number
}

export type ResultTallies = Partial<Record<ResultKind, ResultTally>>

export interface OptionResult extends ResultTallies {
  optionCode: string
  optionName: string
  /** Approvals. Percentages are numbers without "%". */
  rightNum: number
  rightNumPercent: number
  rightArea: number
  rightAreaPercent: number
  detail?: Partial<Record<ResultChannel, ResultTallies>> | null
}

export interface TopicResultReport {
  /** Participation in the topic. */
  topResult?: { voteNum: number; voteNumPercent: number; voteArea: number; voteAreaPercent: number } | null
  optionResults?: OptionResult[] | null
}

/** Returns whether the results are locked. Only `false` lets the user open them. */
export const isResultReportLocked = (subjectCode: string) =>
  requestClient.get<boolean | null>(securityLockStatusPath, { subjectCode, authBusiCode: resultReportCode })
export const fetchTopicResultReport = (query: { subjectCode: string; topicCode: string }) =>
  requestClient.get<TopicResultReport>(voteResultCalculatePath, { ...query, displayType: 1 })

// --- Rules of counting

export const voteExecConfigGetPath = '/poll/vote/exec/config/get'
export const voteExecConfigUpdatePath = '/poll/vote/exec/config/update'

export interface TopicResultConfig {
  /**
   * Three rules for ballots that were handed out but not returned: they count among the participants, with the majority, or as
   * abstentions.
   */
  joinNotCycleBasic: boolean
  joinNotCycleFromMost: boolean
  joinNotCycleToAbandon: boolean
  /** Two rules for ballots without any choice in the topic: they count as abstentions, or with the majority. */
  passiveToAbandon: boolean
  passiveFromMost: boolean
  abandonToAgree: boolean
  /** People who chose "with the majority" count for the stance with the most votes. Without this rule, they count for no stance. */
  joinVoteFromMost: boolean
  /**
   * Votes with the majority count for all options. Without this rule, they count only for the options with the most approvals: for
   * three options if a voter may agree to three.
   */
  allChoiceItemFromMost: boolean
  /** Options stand in the order of their approvals. */
  choiceAgreeSort: boolean
}

export const fetchTopicResultConfig = (topicCode: string) =>
  requestClient.get<Partial<TopicResultConfig>>(voteExecConfigGetPath, { topicCode })
export const saveTopicResultConfig = (body: TopicResultConfig & { topicCodes: string[] }) =>
  requestClient.post(voteExecConfigUpdatePath, body)

// --- Buildings

export const electorBuildJoinReportPath = '/poll/elector/build/join/report'

/** Counts are households. */
export interface BuildJoinReportRow {
  /** Missing in a line of totals. */
  groupName?: string
  buildName: string
  unitName: string
  /** Without "%". */
  votePercent?: number | string | null
  total: number
  unJoinCount: number
  joinNotVoteCount: number
  voteCount: number
  /** Voted, not yet counted. */
  voteNotOpenCount: number
  unSelfLiveCount: number
  phoneErrorCount: number
}

export const listBuildJoinReport = (subjectCode: string) =>
  requestClient.get<BuildJoinReportRow[] | null>(electorBuildJoinReportPath, { subjectCode })
