// Votes of an owners' meeting: who has voted, and the tickets (join codes with their ballots) of each voter.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { BallotResult, VoteChannel } from './pollBallot'

// --- Who has voted

export const voteRecordPagePath = '/poll/vote/record/page'
export const electorInfoGetPath = '/poll/elector/info/get'

export interface ElectorVoteRecord {
  /** The elector code. */
  code: string
  name: string
  /** 1 has not joined, 2 joined and has not voted, 3 voted, 4 waits for the counting. */
  status: number
  statusText: string
  /** 1: may vote. */
  rightStatus: number
  rightStatusText: string
  totalHouseName: string
  /** In m². */
  totalBuildArea: number
  /** Join codes as one text. */
  joinCodes: string
}

export interface VoteRecordFilter {
  subjectCode: string
  /** House, name or phone number. */
  search: string
  /** Numbers of a status and of a channel, written as text: "3". */
  status?: string
  voteChannel?: string
  joinCode: string
  /** When the vote came, "YYYY-MM-DD HH:mm:ss". */
  startDate: string
  endDate: string
  /** Only voters who voted more than once. */
  repeatVote: boolean
}

export interface ElectorInfo {
  name: string
  houseName: string
  /** In m². */
  buildArea: number
  phone: string
  joinCode: string
  /** Numbers that can be called. */
  phoneList?: string[] | null
}

export const listVoteRecords = (body: VoteRecordFilter & { pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<ElectorVoteRecord>>(voteRecordPagePath, body)
export const getElectorInfo = (electorCode: string) => requestClient.get<ElectorInfo | null>(electorInfoGetPath, { electorCode })

// --- Tickets of a voter

export const electorJoinRecordListPath = '/poll/elector/join/record/list'
export const subjectVoteDetailPath = '/poll/subject/vote/detail'
export const joinCodeInvalidTypeListPath = '/poll/vote/joincode/invalid/type/list'
export const voteRecordClearPath = '/poll/vote/record/clear'
export const electorJoinCodeBindPath = '/poll/elector/join/code/bind'

export interface VoteCodeRecord {
  /** Code of the ticket, called `voteCode` in requests. Users know the ticket by its `joinCode`. */
  code: string
  joinCode: string
  /** 2 joined, 3 voted, 4 voted and not yet counted. */
  status: number
  statusText: string
  voteType: VoteChannel
  voteTypeText: string
  joinDate: string
  /** This ticket counts for the voter. */
  useThisVote: boolean
  /** Temporary ticket: removed when the trend analysis is switched off. */
  tempVote: boolean
  /** A supervisor has rejected this vote by phone. */
  overseeNoPass: boolean
}

/** The content of a ballot, topic by topic. */
export interface BallotTopicResult {
  topicCode: string
  topicTitle: string
  /** 2: an election. */
  topicType: number
  /** 1 and 4: each option has its own text. Otherwise `resultTypeText` tells the choice for all options. */
  resultType: number
  resultTypeText: string
  resultTypeColor: string
  optionsResult?: BallotOptionResult[] | null
}

export interface BallotOptionResult {
  optionCode: string
  optionTitle: string
  showImgFlag?: boolean
  image?: string
  partyFlag?: boolean
  /** The choice. */
  btnStr: string
  btnColor: string
}

export interface TicketBinding {
  subjectCode: string
  electorCode: string
  basisFlag: boolean
  /** Empty: the server assigns a code. */
  joinCode: string
  /** 2 joined, 4 voted and not yet counted. */
  status: number
  voteType: VoteChannel
}

export interface TicketDeletion {
  electorCode: string
  /** The `code` of the ticket. */
  voteCode: string
  /** Code of a reason; for 0 the user writes the reason. */
  invalidType: number
  invalidReason: string
  voucherImageUrlList: string[]
}

const allTickets = { statusList: [2, 3, 4], voteTypeList: [1, 2, 3, 4, 5] }

export const listElectorTickets = (electorCode: string) =>
  requestClient.post<VoteCodeRecord[] | null>(electorJoinRecordListPath, { electorCode, ...allTickets })
/** `voteCode` is the `code` of the ticket. */
export const getTicketContent = (body: { subjectCode: string; voteCode: string; joinCode: string }) =>
  requestClient.post<{ topicResult?: BallotTopicResult[] | null } | null>(subjectVoteDetailPath, body)
export const listInvalidTypes = () => requestClient.get<{ id: number; name: string }[] | null>(joinCodeInvalidTypeListPath)
export const clearTicket = (body: TicketDeletion) => requestClient.post(voteRecordClearPath, body)
/**
 * Records that a voter has joined or voted, without the content of the ballot. If `joinCode` belongs to a ticket without a vote, this
 * ticket is changed.
 */
export const bindTicket = (body: TicketBinding) => requestClient.post(electorJoinCodeBindPath, { ...body, visitRemark: '手工录入' })

// --- Votes taken by staff

export const voteExecOfflinePath = '/poll/vote/exec/offline'
export const voteExecCustomPath = '/poll/vote/exec/custom'

export type VoteResults = BallotResult['voteResults']

export interface OfflineVote {
  subjectCode: string
  custCode: string
  voteResults: VoteResults
  /** Send the join code to the owner. */
  smsAdvice: boolean
  /** This vote counts instead of the house's earlier vote. */
  basisFlag: boolean
  /** The address of the signature, or an empty text. */
  content: { signImage: string }
}

export interface CustomVote {
  subjectCode: string
  electorCode: string
  basisFlag: boolean
  /** Empty: the server assigns a code. */
  joinCode: string
  voteResults: VoteResults
  voteType: VoteChannel
  smsAdvice: boolean
  /** Recording of a vote by phone. */
  voiceUrl?: string
}

/** Records a vote at the door, and returns the assigned join code. */
export const castOfflineVote = (body: OfflineVote) => requestClient.post<{ joinCode?: string } | null>(voteExecOfflinePath, body)
/** A ballot that staff enter in the office. */
export const castCustomVote = (body: CustomVote) => requestClient.post(voteExecCustomPath, body)
