// Households that take part in an owners' meeting, the visits at their doors, and the gift for a vote.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { VisitAppointment } from './advice'

type Id = number | string

// --- Houses

export const visitHousePagePath = '/poll/visit/house/page'
export const visitHouseListPath = '/poll/visit/house/list'
export const voteElectorDetailPath = '/poll/vote/elector/detail'

/** A house whose owner may vote. */
export interface VoterHouse {
  /** Code of the household as a voter in this meeting. */
  electorCode: string
  /** Code of the household, the same in all services. */
  custCode: string
  houseCode: string
  houseName: string
  /** Join codes, joined by "、". */
  joinCode: string
  /** 1 not voted, 2 has a code, 3 voted, 4 has a code and voted. */
  joinStatus: number
  joinStatusStr: string
  /** Owners and their phone numbers, joined by "/". */
  totalName: string
  totalPhone: string
  /** Result, date and remark of the latest visit. The remark may contain HTML. */
  visitResult: string
  visitDate: string
  remark: string
  /** A short label before the name of the house. */
  tagText: string
  /** Colour of the card until the household has voted or taken a code. */
  bgColor: string

  // Fields in the response for a single house:
  subjectCode?: string
  /** The numbers of `totalPhone` that are wrong, joined by "/". */
  errPhone?: string
  tagList?: { code: string; text: string; remark?: string }[] | null
  /** Codes of the tags that call for a reminder before a visit. */
  specialTagList?: string[] | null
  /** Right to vote: 1 in order, 2 restricted, 3 deleted. */
  rightsStatus?: number
  rightsStatusTxt?: string
  /** In m². */
  buildArea?: number | string
  /** Text that tells whether the owner has several houses. */
  houseFlag?: string
  lastVisitDate?: string
  lastVisitResultStr?: string

  // Fields of the older vote service:
  houseId?: number | string
  addrName?: string

  // Added by the app:
  /** Numbers of `totalPhone`, one by one; `flag` is false for a wrong number. */
  selfPhoneNumList?: PhoneOfHouse[]
  background?: string
  /** 7: the meeting has ended. */
  subjectInsStatus?: number
  visitRecord?: VisitRecord[]
  appointments?: VisitAppointment[]
}

interface PhoneOfHouse {
  phone: string
  flag: boolean
}

export interface VisitHouseSearch {
  subjectCode: string
  /** House, owner, phone number or join code. */
  search: string
  pageNo: number
  pageSize: number
}

export interface VisitHouseQuery extends VisitHouseSearch {
  /** Only the houses below this address. `addrLevel`: 1 the community, 2 a group, 3 a building, 4 a unit. */
  addrId?: Id
  addrLevel?: number
  /** 1 by house, 2 by house in reverse, 3 the least recently visited houses first, 4 the most recently visited houses first. */
  orderColumn: number
  /** 1 never visited, 2 never at the door, 3 never by phone, 4 others. */
  visitAction?: number
  rightsStatus?: number
  /** Results of the latest visit. */
  visitResult: number[]
  /** Values of `joinStatus`. */
  voteResult: number[]
  /** 1: without the houses whose owners live elsewhere. */
  excludeLived?: number
  /** "-1": houses without a tag. */
  tagCodeList: string[]
}

export interface HouseOfElector {
  subjectCode: string
  houseCode: string
  custCode: string
}

export const listVisitHouses = (body: VisitHouseSearch & Partial<VisitHouseQuery>) =>
  requestClient.post<PageOfRows<VoterHouse>>(visitHousePagePath, body)
/** Returns the present data of some households, so that a loaded list can refresh their rows. */
export const listHousesByCustCode = (body: { subjectCode: string; custCodes: string[] }) =>
  requestClient.post<VoterHouse[] | { data?: VoterHouse[]; list?: VoterHouse[] } | null>(visitHouseListPath, body)
export const getElectorHouseDetail = (body: HouseOfElector) => requestClient.post<VoterHouse | null>(voteElectorDetailPath, body)

// --- Visits

export const electorVisitRecordPath = '/poll/elector/visit/record'
export const pollVisitVoiceUrlAddPath = '/poll/visit/voice/url/add'

/** A contact with a voter. */
export interface VisitRecord {
  code?: string
  /** 1 phone call, 2 mail, 3 visit at the door, 4 SMS, 5 online, 6 by the system. */
  visitType?: number
  visitTypeText?: string
  visitResultText?: string
  visitDate?: string
  opName?: string
  houseName?: string
  visitHouseName?: string
  joinCode?: string
  /** "P008": automatic calls. Staff can't upload recordings for them. */
  channel?: string
  channelTxt?: string
  /** The terminal that recorded the visit. */
  tSerialNum?: string
  callChannel?: string
  calledPhone?: string
  /** Address of the recording. Until the recording has arrived, the server sends some other text. */
  voiceUrl?: string
  remark?: string
  visitImage?: string[] | null
  /** Photos of the answer sheet. */
  answerImages?: string[] | string | null
  voteImage?: string
  wechatHeadImg?: string
  wechatNick?: string
  /** Person who was verified online. */
  joinName?: string
  joinPhone?: string
  rightVisit?: OwnerDataChange | null
  changeVisit?: OwnerDataChange | null
}

/** Data of a household before (`origin…`) and after a change. */
export interface OwnerDataChange {
  originTotalHouse?: string
  totalHouse?: string
  originTotalName?: string
  totalName?: string
  originTotalPhone?: string
  totalPhone?: string
  /** In m². */
  originTotalArea?: number | string
  totalArea?: number | string
}

const allVisitTypes = [1, 2, 3, 4, 5, 6]

/** Visits of one voter, or those that an operator made for a meeting; the latest comes first. */
export const listElectorVisitRecords = (of: { electorCode: string } | { subjectCode: string; opCode: string }) =>
  requestClient.post<VisitRecord[] | null>(electorVisitRecordPath, { ...of, visitTypes: allVisitTypes })
/** `code` is that of the visit. */
export const addVisitRecording = (body: { subjectCode: string; code: string; voiceUrl: string }) =>
  requestClient.post(pollVisitVoiceUrlAddPath, body)

// --- A visit at the door

export const electorHouseTagListPath = '/poll/elector/house/tag/list'
export const visitGoHouseSavePath = '/poll/visit/goHouse/save'
export const visitOfflineStatePath = '/poll/visit/offline/state'
export const visitOfflineOpPath = '/poll/visit/offline/op'

/**
 * Phrase for the remark of a visit. It begins ticked if it was noted at the latest visit (`laterFlag`) or at one before
 * (`earlierFlag`).
 */
export interface VisitRemarkTag {
  code: string
  type: number
  text: string
  earlierFlag?: boolean
  laterFlag?: boolean
}

export interface DoorVisit {
  subjectCode: string
  visitCustCode: string
  visitHouseCode: string
  /**
   * 100 took a code and voted, 101 took a code, 102 wants none, 104 owner not found, 105 lives elsewhere, 108 will vote by phone,
   * 109 will vote in another way.
   */
  visitResult: number
  joinCode: string
  /** This vote counts instead of the house's earlier vote. */
  basisFlag: boolean
  visitRemark: string
  tagList: { code: string; type: number; text: string }[]
  visitImage: string[]
  /** A return visit was agreed; the fields below are present only in this case. */
  appointFlag?: true
  appointDate?: string
  /** 1 by phone, 2 at the door. */
  appointType?: number
  appointContent?: string
}

export const listHouseTagsOf = (houseCode: string) =>
  requestClient.get<VisitRemarkTag[] | null>(electorHouseTagListPath, { code: houseCode })
export const saveDoorVisit = (body: DoorVisit) => requestClient.post(visitGoHouseSavePath, body)

/** Visits of a canvasser, counted by result. */
export interface OperatorVisitStats {
  opCode: string
  /** Some canvassers have no name. */
  opName?: string
  visitNum?: number
  /** Took the ballot and voted. */
  voteNum?: number
  /** Voted at the door. */
  goHouseVoteNum?: number
  /** Took the ballot and has not voted yet; surveys call it `noVoteNum`. */
  notVoteNum?: number
  noVoteNum?: number
  /** Refused the ballot. */
  noGetNum?: number
  notFindNum?: number
  /** Wants to vote by phone, or in another way. */
  phoneNum?: number
  otherNum?: number
  /** Lives elsewhere. */
  livedNum?: number
}

/** Latest visit of a canvasser in a time span. `visitTimes` counts all visits of this canvasser in the span. */
export interface OperatorLastVisit {
  opName?: string
  visitDate: string
  visitTimes: number
  visitHouse: string
  /** Building and unit. */
  visitBuildUnit: string
}

interface VisitSpan {
  subjectCode: string
  /** Start and end of the time in which the visits were made: "2026-03-02 08:30:00". */
  startVoteDate: string
  endVoteDate: string
}

export const fetchVisitStatistics = (body: VisitSpan) => requestClient.post<OperatorVisitStats[] | null>(visitOfflineStatePath, body)
export const listLatestVisits = (body: VisitSpan) => requestClient.post<OperatorLastVisit[] | null>(visitOfflineOpPath, body)

// --- Owner data that are wrong

export const visitOwnerQueryPath = '/poll/visit/owner/query'
export const visitOwnerChangePath = '/poll/visit/owner/change'

export interface HouseOwnerData {
  subjectCode?: string
  custCode: string
  totalName?: string[] | null
  totalPhone?: string[] | null
  /** In m². */
  buildArea: number | string
  /** Further houses of the owner. */
  ownerHouse?: OwnerHouse[] | null
}

export interface OwnerHouse {
  custCode: string
  houseAlias: string
  buildArea?: number | string
  totalName: string
  totalPhone: string
}

export interface OwnerChangeRequest {
  subjectCode: string
  custCode: string
  totalName: string[]
  totalPhone: string[]
  buildArea: string
  reason: string
  /** 1 property certificate, 2 purchase contract, 3 identity card. */
  authType: number
  proofImg: string[]
  /** Other houses of the owner to which the change applies, too. Each keeps its own area. */
  custList: { custCode: string; buildArea: string }[]
}

export const queryHouseOwner = (body: { subjectCode?: string; electorCode: string; houseCode: string }) =>
  requestClient.post<HouseOwnerData | null>(visitOwnerQueryPath, body)
export const requestOwnerChange = (body: OwnerChangeRequest) => requestClient.post(visitOwnerChangePath, body)

// --- The gift for a vote

export const votePrizeQueryPath = '/poll/vote/prize/query'
export const votePrizeFinishPath = '/poll/vote/prize/finish'

export interface PrizeOfHouse {
  subjectCode: string
  electorCode: string
  joinCode: string
}

export const queryPrize = (query: PrizeOfHouse) =>
  requestClient.get<{ isReceive: boolean; reason?: string } | null>(votePrizeQueryPath, query)
export const finishPrize = (body: PrizeOfHouse) =>
  requestClient.post<{ isFinish: boolean; message?: string } | null>(votePrizeFinishPath, body)
