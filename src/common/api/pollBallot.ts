// Topics of an owners' meeting: in the details of the meeting, on the ballot, and on a filled ballot.
import { requestClient } from '@/common/utils/request'
import type { TopicOnlineConfig } from './pollSettings'

export const ticketContentGetPath = '/poll/vote/ticket/content/get'

/** How a vote came: 1 online, 2 at the door, 3 by phone, 4 by SMS, 5 through the government's platform. */
export type VoteChannel = 1 | 2 | 3 | 4 | 5

export interface VoteButton {
  text: string
  /** Result of an option after a tap on this button; 1: agreed. */
  status: number
  statusColor: string
  /**
   * Effect of a button for the whole topic: 4 votes with the majority, 5 not with the majority, 6 agrees to all options, 7 objects to
   * all, 8 abstains from all, 10 takes no stance.
   */
  type?: number
}

export interface VoteOption {
  code: string
  title: string
  image?: string
  /** Rows show the picture only if this is true; cards always show it. */
  showImgFlag?: boolean
  /** The candidate is a party member. */
  partyFlag?: boolean
  /** Address of a page that explains the option, percent-encoded. */
  expandLink?: string
}

export interface VoteTopic<Option extends VoteOption = VoteOption> {
  code: string
  title: string
  /** How many options may be agreed to; -1: no limit. */
  minAgreeNum: number
  maxAgreeNum: number
  /** How many party members may be chosen in an election; -1: no limit. */
  minPartySelect: number
  maxPartySelect: number
  /** Buttons for the topic as a whole. */
  fastButtonList?: VoteButton[] | null
  optionList?: Option[] | null
}

/** A topic in the detail of its meeting. */
export interface SubjectTopic extends VoteTopic<VoteOption & { desc?: string }> {
  /** 2: an election, whose options are candidates. */
  type: number
  typeDesc: string
  /** Owners must answer this topic. */
  proclaimFlag: boolean
  /** Buttons of each option. */
  optionButtonList?: VoteButton[] | null
}

// --- The ballot

export interface BallotOption extends VoteOption {
  description?: string
  buttonList?: VoteButton[] | null
  /** The owner's choice, which the app adds: the `status` of the tapped button, or 4 for no choice. */
  result?: number
}

export interface BallotTopic extends VoteTopic<BallotOption> {
  /** 2: an election. */
  topicType: number
  /** The page of the ballot on which the topic stands, from 1. */
  pageNo: number
  /** 1 rows, else cards. */
  optionStyleMode: number
  /** 2 single choice, 3 multiple choice, else buttons. */
  buttonStyleMode: number
  /** 2: the buttons for the whole topic stand below the options. */
  fastPosition: number
  /** How many options may have a choice, whether the owner agrees, objects or abstains. -1: no limit. */
  minNum: number
  maxNum: number
  /**
   * How the owner has answered, which the app adds: 1 option by option, 2 to 7 with a button for the whole topic, of `type` 4, 5, 6,
   * 7, 8 or 10.
   */
  corporalWish?: number
  /** Added by the app from the settings of the meeting. */
  config?: TopicOnlineConfig
}

export interface BallotQuery {
  subjectCode: string
  /** Empty if staff only try out the ballot. */
  electorCode: string
  showAllButton: boolean | null
  showAllTopic: false
}

export interface BallotContent {
  title: string
  topicList?: BallotTopic[] | null
}

export const getBallotContent = (body: BallotQuery) => requestClient.post<BallotContent>(ticketContentGetPath, body)

/** A filled ballot, on its way to the page that confirms it. */
export interface BallotResult {
  electorCode: string
  title: string
  topicList: BallotTopic[]
  /** Every topic with every option, also those without a choice. */
  voteResults: {
    code: string
    corporalWish: number
    optionLst: { code: string; title: string; result: number }[]
  }[]
}
