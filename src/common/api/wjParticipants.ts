// Canvassing for a survey at the door: the households that take part, and the visits to them.
import { requestClient, type RequestConfig } from '@/common/utils/request'
import type { HouseOwnerData, OperatorVisitStats, OwnerChangeRequest } from './pollElectors'
import type { SurveyPageReply } from './wjSurvey'

export const wjParticipantOfflineHousePagePath = '/wj/participant/offline/house/page'
export const wjParticipantInfoGetPath = '/wj/participant/info/get'
export const wjParticipantHouseInfoPath = '/wj/participant/house/info'
export const wjParticipantHouseTagListPath = '/wj/participant/house/tag/list'
export const wjSurveyOfflineVisitAddPath = '/wj/survey/offline/visit/add'
export const wjParticipantCustomerGetPath = '/wj/participant/customer/get'
export const wjParticipantModifyPath = '/wj/participant/modify'
export const wjSurveyOfflineVisitStatisticsPath = '/wj/survey/offline/visit/statistics'

type Id = number | string
type Phones = string[] | string | null

/** Tag of a house. */
export interface HouseTag {
  code: string
  text: string
  /** A note beside the text. */
  remark?: string
  specialFlag?: boolean
  type?: Id
}

type SentTag = Partial<Omit<HouseTag, 'code'>> & { code?: Id | null }

/** Fields of a household, both in the list and in the details. */
interface SentParticipant {
  custCode?: string
  houseCode?: string
  surveyCode?: string
  houseName?: string
  /** In m². */
  buildArea?: Id | null
  /** 1 not answered, 2 has a code, 3 answered, 4 has a code and answered. */
  joinStatus?: Id | null
  joinStatusStr?: string
  joinCode?: string
  communityId?: Id
  communityName?: string
  /** Codes of the tags that are shown with a warning sign. */
  specialTagList?: string[] | null
  tagList?: SentTag[] | null
}

/** A row of the list. */
export interface ParticipantHouse extends SentParticipant {
  participantCode?: string
  code?: string
  houseId?: Id
  addrId?: Id
  /** Owners and their phone numbers, joined by "/". */
  totalName?: string
  totalPhone?: string
  /** Right to answer the survey: 1 in order, 2 restricted, 3 deleted. */
  rightsStatus?: Id | null
  rightsStatusTxt?: string
  joinStatusText?: string
  /** A short label before the name of the house. */
  tagText?: string
  /** Date, result and remark of the latest visit. The remark may contain HTML. */
  visitDate?: string
  visitResult?: string
  visitRemark?: string
}

/** Details of a household. */
export interface ParticipantDetail extends SentParticipant {
  code?: string
  name?: string
  phone?: Phones
  /** The numbers of `phone` that are wrong. */
  errPhone?: Phones
  phoneList?: string[] | null
  rightStatus?: Id | null
  rightStatusText?: string
  /** The owner has several houses. */
  multiHouseFlag?: boolean | null
  lastVisitDate?: string
  lastVisitResultStr?: string
  lastVisitRemark?: string
}

export const getParticipantHouse = (body: { surveyCode: string; custCode: string }, config?: RequestConfig) =>
  requestClient.post<ParticipantDetail | null>(wjParticipantHouseInfoPath, body, config)
/** Loads a household by its `participantCode`. The fields are the same as in `getParticipantHouse`. */
export const getParticipant = (participantCode: string) =>
  requestClient.get<ParticipantDetail | null>(wjParticipantInfoGetPath, { participantCode })

export interface ParticipantHouseQuery {
  surveyCode: string
  /** House, name, phone number or code. */
  search: string
  /** Only the houses below this address. `addrLevel`: 1 the community, 2 a group, 3 a building, 4 a unit. */
  addrId?: Id
  addrLevel?: number
  /** 1 by house, 2 by house in reverse, 3 the least recently visited houses first, 4 the most recently visited houses first. */
  orderColumn: number
  /** States of `joinStatus`. */
  voteResult: number[]
  rightsStatus?: number
  /** 1 never visited, 2 never visited at the door, 3 never called, 4 all others. */
  visitAction?: number
  /** Results of the latest visit. */
  visitResult: number[]
  /** 1 leaves out the houses whose owners live elsewhere. */
  excludeLived?: number
  /** "-1" for houses without a tag. */
  tagCodeList: string[]
  /** Operator code of the user. */
  opCode?: string
}

export const listOfflineParticipantHouses = (
  body: ParticipantHouseQuery & { pageNo: number; pageSize: number },
): Promise<SurveyPageReply<ParticipantHouse>> =>
  requestClient.post<SurveyPageReply<ParticipantHouse>['data']>(wjParticipantOfflineHousePagePath, body)

// --- A visit to a household

/** A phrase for the remark. Some replies use other names for its text and code. */
export interface RemarkTagOfHouse {
  text?: string | null
  label?: string | null
  name?: string | null
  code?: Id | null
  value?: Id | null
  id?: Id | null
  type?: Id
  /**
   * Any of these three flags ticks the phrase from the start. `laterFlag`: noted at the latest visit; `earlierFlag`: noted at one
   * before.
   */
  earlierFlag?: boolean
  laterFlag?: boolean
  checked?: boolean
}

export interface SurveyDoorVisit {
  surveyCode: string
  custCode: string
  /**
   * 100 took a code and answered, 101 took a code, 102 takes no part, 104 owner not found, 105 lives elsewhere, 108 will answer by
   * phone, 109 will answer in another way.
   */
  visitResult: number
  /** Only for the results 100 and 101, otherwise empty. */
  joinCode: string
  visitRemark: string
  visitImage: string[]
  tagList: { code: string; text: string; type?: Id }[]
}

export const listRemarkTagsOfHouse = (houseCode: string) =>
  requestClient.get<RemarkTagOfHouse[] | null>(wjParticipantHouseTagListPath, { houseCode })
export const addSurveyDoorVisit = (body: SurveyDoorVisit) => requestClient.post(wjSurveyOfflineVisitAddPath, body)
/** Counts the visits of each canvasser in a period, in all and by result. `startDate` and `endDate` include the time of day. */
export const fetchSurveyVisitStatistics = (query: { projectKey: string; startDate: string; endDate: string }) =>
  requestClient.get<OperatorVisitStats[] | null>(wjSurveyOfflineVisitStatisticsPath, query)

// --- Owner data that are wrong

export type ParticipantOwner = Omit<HouseOwnerData, 'subjectCode'> & { houseName?: string }
export type SurveyOwnerChange = Omit<OwnerChangeRequest, 'subjectCode'> & { surveyCode: string }

export const getParticipantOwner = (body: { surveyCode: string; participantCode: string; houseCode: string }) =>
  requestClient.post<ParticipantOwner | null>(wjParticipantCustomerGetPath, body)
export const requestParticipantChange = (body: SurveyOwnerChange) => requestClient.post(wjParticipantModifyPath, body)
