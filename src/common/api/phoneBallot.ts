// The ballot of an owners' meeting as staff fill it in for an owner, by phone or from the owner's card.
import { requestClient } from '@/common/utils/request'
import type { VoteChannel } from './pollBallot'

type Id = number | string

const voteActivityDataPath = '/vote/base/getActivityData.do'
const randomVoteCodePath = '/vote/base/getRandOffLineCode.do'
const voteCodeCheckPath = '/ballot/dm/subject/vote/code/check'
const phoneVotePath = '/vote/party/userVoiceOffLineVote.do'
const voteCodeSmsPath = '/ballot/voter/code/send'

// --- Questions on the ballot

export interface VoteActivityData {
  subjectTitle?: string
  communityName?: string
  /** The questions, in groups. */
  kindLst?: { voteLst?: VoteQuestion[] | null }[] | null
}

export interface VoteQuestion {
  voteId: Id
  voteName: string
  /**
   * 2: an election of candidates. 3: each choice has a `fraction`. 1 and 10: no warning if the owner agrees to fewer choices than
   * allowed.
   */
  voteType: number
  /** Buttons of each choice: 1 agree, object and abstain; 2 agree and object; 3 agree; 4 agree and abstain. */
  buttonType: number
  /** Texts of the buttons, by position. An empty text means the usual text of the button. */
  buttonText?: (string | null)[] | null
  /** How many choices may be agreed to. */
  minSelectNum: number
  maxSelectNum: number
  /** How many choices may be marked, whether the owner agrees, objects or abstains. */
  minNum: number
  maxNum: number
  /** How many party members may be agreed to, in an election. */
  voteSetting?: { partyMembersMinSelect?: number | null; partyMembersMaxSelect?: number | null } | null
  /** Whether the question has buttons that answer it as a whole: agree, object, abstain, vote with the majority. */
  showVoteAgree?: boolean
  showVoteDisAgree?: boolean
  showVoteGiveUp?: boolean
  showFromMost?: boolean
  choiceLst?: VoteChoice[] | null
}

export interface VoteChoice {
  choiceId: Id
  id?: Id
  choiceValue: string
  choiceImgUrl?: string | null
  choiceDesc?: string | null
  /** A page that explains the choice. */
  choiceHyperlink?: string | null
  /** 1: the candidate is a party member. */
  choiceType?: number
  fraction?: number | string | null
}

export const fetchVoteActivityData = (subjectInsId: Id) =>
  requestClient.get<VoteActivityData | null>(voteActivityDataPath, { subjectInsId })

// --- The owner's answers

/** The answer to one question. */
export interface UserVoteInfo {
  voteId: Id
  /**
   * How the owner answers: 1 choice by choice, 2 with the majority, 3 not with the majority, 4 agrees to all choices, 5 objects to
   * all, 6 abstains from all.
   */
  corporalWish: number
  /** 1 agreed, 2 objected, 3 abstained, 4 nothing. */
  chioceLst: { choiceId: Id; choiceStatus: number }[]
}

export interface PhoneVote {
  opId: Id
  /** The `subjectInsId` of the vote. */
  subjectId: Id
  voterId: Id
  /** JSON text of a list of `UserVoteInfo`. */
  userVoteInfos: string
  voiceUrl: string
  voteCode: string
  voteChannel: VoteChannel
  attachment: 'APP'
  voterHouseId?: Id
}

export const submitPhoneVote = (body: PhoneVote) => requestClient.post<{ voteCode: string } | null>(phoneVotePath, body)

// --- Vote codes

/** A new code for a ballot that staff submit. */
export const getPhoneVoteCode = (subjectInsId: Id) =>
  requestClient.get<{ voteCode?: string } | null>(randomVoteCodePath, { subjectInsId, status: 2 })
/** A new code for the record of a call. */
export const getCallVoteCode = (subjectCode: string) =>
  requestClient.get<{ voteCode?: string } | null>(randomVoteCodePath, { subjectCode, status: 3, subjectInsId: -1 })
/** Rejects if this voter can't use the code. */
export const checkVoteCode = (body: { subjectInsId: Id; voteCode: string; voterId: Id }) => requestClient.post(voteCodeCheckPath, body)
/** Sends the vote code to the owner by SMS. `billId`: the owner's phone numbers, joined by "/". */
export const sendVoteCodeSms = (body: { billId: string; voteCode: string; subjectInsCode: string; voterCode: Id }) =>
  requestClient.post(voteCodeSmsPath, body)
