// An older questionnaire from door to door: the households that are asked, and the visits to them.
import type { UploadItem } from '@/common/utils/imageTools'
import { requestClient, type PageOfRows } from '@/common/utils/request'

export const wjProjectCommunityListPath = '/wj/project/community/list'
export const wjOfflinePartakerHousePagePath = '/wj/offline/partaker/house/page'
export const wjSinglePartakerInfoGetPath = '/wj/single/partaker/info/get'
export const wjOfflineVisitAddPath = '/wj/offline/visit/add'
export const wjVisitRecordQueryPath = '/wj/visit/record/query'
export const wjWmPartakerOwnerInfoPath = '/wj/wm/partaker/owner/info'
const crmCustVtOwnerModifyPath = '/crm/cust/vt/owner/modify'

type Id = number | string

export interface ProjectCommunity {
  communityId: Id
  communityName: string
}

/** A household on the list of a project. */
export interface PartakerHouse {
  partakerCode: string
  id: Id
  projectKey?: string
  /** 1 not published, 2 running, 3 paused, 4 ended. */
  projectStatus: number
  communityId: Id
  communityName: string
  custCode?: string
  houseId: Id
  totalHouseName: string
  /** In m². */
  buildArea?: Id | null
  /** 1 nothing yet, 2 answered online, 3 holds a code, 4 holds a code and has answered. */
  voteStatus: number
  voteStatusText?: string
  voteCode?: string | null
  /** 1: the owner has several houses. */
  multipleHouse?: number
  selfPartakerName?: string
  /** Numbers joined by "/". */
  selfPhoneNum?: string
  phoneNum?: string
  lastVisitTime?: string
  lastVisitResult?: string
  lastVisitRemarks?: string | null
  /** Remarks of the latest visit: a JSON list of texts, or one text. */
  visitRemarks?: string | null
}

export interface PartakerHouseQuery {
  projectKey: string
  /** House, name or vote code. */
  queryCondition: string
  /** Values of `voteStatus`; none means all. */
  partakeStatuses: number[]
  /** 1 by house, 4 by house in reverse, 3 the least recently visited houses first, 2 the most recently visited houses first. */
  sortType: number
  /** 1 leaves out the houses whose owners live elsewhere. */
  noOwnerLive: number
  /** Results of the latest visit; 0: never visited. If the user has chosen all results, the list also contains -1. */
  visitResultList: number[]
  /** Only the houses below this address. `addrType`: 1 a community, 2 a group, 3 a building, 4 a unit. */
  addrId?: Id
  addrType?: number
  pageNo: number
  pageSize: number
}

export const listProjectCommunities = (projectKey: string) =>
  requestClient.post<ProjectCommunity[] | null>(wjProjectCommunityListPath, { projectKey })
export const listOfflinePartakerHouses = (body: PartakerHouseQuery) =>
  requestClient.post<PageOfRows<PartakerHouse> | null>(wjOfflinePartakerHousePagePath, body)

/** Name and phone numbers of the person to ask for. */
export interface PartakerInfo {
  partakerName?: string
  phoneNum?: string
}

export const getPartakerInfo = (partakerCode: string) =>
  requestClient.get<PartakerInfo | null>(wjSinglePartakerInfoGetPath, { partakerCode })

// --- Visits

export interface PartakerVisit {
  projectKey: string
  houseId: Id
  partakerId: Id
  voteCode: string
  visitResult: number
  /** Null until the user has changed the photos. */
  visitImages: string[] | null
  visitVideos: null
  remarks: string
}

export interface PartakerVisitRecord {
  opName: string
  houseName: string
  visitResult: string
  visitTypeMsg: string
  visitDate: string
  voteCode?: string | null
  visitImages?: string[] | null
  /** Address of the recording of a call. Until the recording has arrived, the field holds another text. */
  voiceUrl?: string | null
  callerPhone?: string | null
  calledPhone?: string | null
  visitRemark?: string | null
}

export const addPartakerVisit = (body: PartakerVisit) => requestClient.post(wjOfflineVisitAddPath, body)
export const listPartakerVisits = (partakerId: Id) =>
  requestClient.post<PartakerVisitRecord[] | null>(wjVisitRecordQueryPath, { partakerId })

// --- The owner of the house

export interface PartakerOwner {
  custCode: string
  buildArea?: Id | null
  ownerInfo?: Partial<OwnerLists> | null
  /** The people of the household. */
  householdInfos?: unknown[] | null
}

interface OwnerLists {
  names: string[]
  phoneNums: string[]
  certCodes: string[]
}

export interface PartakerOwnerChange {
  /** Every household that is to change. */
  custCodes: string[]
  ownerInfo: { ownerItem: OwnerLists }
  buildArea: Id
  checkReason: string
  fileList: UploadItem[]
  custCode: string
  projectKey: string
  channel: number
}

export const getPartakerOwner = (query: { addrId: Id; projectKey: string }) =>
  requestClient.get<PartakerOwner | null>(wjWmPartakerOwnerInfoPath, query)
export const requestPartakerOwnerChange = (body: PartakerOwnerChange) => requestClient.post(crmCustVtOwnerModifyPath, body)
