// Communities and their addresses. The administrative regions above them: region.ts.
import { requestClient, type PageOfRows, type RequestConfig } from '@/common/utils/request'
import { secOrganizeListPath } from './app'

type Id = number | string

interface Place {
  provId?: Id
  provName?: string
  cityId?: Id
  cityName?: string
  regionId?: Id
  regionName?: string
}

// --- Communities that the user may work on

export const resMaAuthCommunityListPath = '/res/ma/auth/community/list'

export interface AuthorizedCommunity extends Place {
  communityId: number
  /** Stands in a few replies in place of `communityId`. */
  id?: number
  communityName: string
  /** Stands in a few replies in place of `communityName`. */
  name?: string
  communityImage?: string
}

export async function listAuthorizedCommunities(query?: object) {
  const reply = await requestClient.get<AuthorizedCommunity[] | undefined>(resMaAuthCommunityListPath, query)
  const withNames = (community: AuthorizedCommunity): AuthorizedCommunity => ({
    ...community,
    communityId: community.communityId ?? community.id,
    communityName: community.communityName ?? community.name,
  })
  return { ...reply, data: reply.data?.map(withNames) }
}

// --- Communities of the organisation

const resCommunityGetListByAgentPath = '/res/community/getListByAgent'
const pollSubjectQrImageBase64Path = '/s/poll/subject/qr/image/base64'
const resCommunityRightGetPath = '/res/community/right/get'
const resCommunityRightChangePath = '/res/community/right/change'

export interface AgentCommunityRow {
  communityId: number
  name: string
  /** 1 not audited, 2 passed, otherwise rejected. */
  checkStatus: number
  fullAddr?: string
  hotline?: string
  createDate?: string
  checkDesc?: string
}

interface AgentCommunityQuery {
  communityName: string
  /** -1: all. */
  checkStatus: number
  /** Offset of the first row. */
  start: number
  size: number
}

/** Contact person for owners with questions about their property right. */
export interface RightContact {
  contactCode: string
  contactName: string
  contactPhone: string
}

export interface CommunityRight {
  communityId: Id
  /** 1: owners can have their property rights verified. */
  openRight: number
  showRight: boolean
  contact: RightContact[]
  /** The verification asks for the middle four digits of the phone number. */
  inputPhoneNumSwitch: boolean
}

export const listCommunitiesByAgent = (query: AgentCommunityQuery, config?: RequestConfig) =>
  requestClient.get<{ retLst: AgentCommunityRow[]; total: number }>(resCommunityGetListByAgentPath, query, config)
/** Returns Base64 text or a data URL. Some servers send the image in `result` instead of `data`. */
export const fetchCommunityQrImage = (communityId: Id) =>
  requestClient.get<string>(pollSubjectQrImageBase64Path, { bizType: 2, communityId })
export const getCommunityRight = (communityId: Id) => requestClient.get<CommunityRight>(resCommunityRightGetPath, { communityId })
export const changeCommunityRight = (body: CommunityRight) => requestClient.post(resCommunityRightChangePath, body)

// --- Contact persons of the organisation

const resManageContactListPath = '/res/manage/contact/list'
const resManageContactAddPath = '/res/manage/contact/add'
const resManageContactModifyPath = '/res/manage/contact/modify'
const resManageContactDelPath = '/res/manage/contact/del'

export interface ManageContact {
  code: string
  name: string
  /** The person's account, a phone number. */
  phone: string
}

export const listManageContacts = (name = '') => requestClient.get<ManageContact[]>(resManageContactListPath, { name })
export const addManageContact = (body: { name: string; phone: string }) => requestClient.post(resManageContactAddPath, body)
export const modifyManageContact = (body: ManageContact) => requestClient.post(resManageContactModifyPath, body)
export const deleteManageContact = (code: string) => requestClient.post(resManageContactDelPath, { code })

// --- Community editor

const voteResGetRescommunityDtlInfoPath = '/vote/res/getRescommunityDtlInfo.do'
const voteResCreateCommunityPath = '/vote/res/createCommunity.do'
const voteResUpdateResCommunityPath = '/vote/res/updateResCommunity.do'

/** Regions in which a community lies, from the province to the street. */
export interface CommunityPlace extends Place {
  streetId?: Id
  streetName?: string
}

export interface ResCommunityDetail extends CommunityPlace {
  communityName: string
  fullAddr: string
  address: string
  /** The village. The form calls these fields `villageId` and `villageName`. */
  districtId?: Id
  districtName?: string
  hotline: string
  imgUrl?: string
}

export interface CommunityForm extends CommunityPlace {
  villageId?: Id
  villageName?: string
  fileId: -1
  communityName: string
  addrInfo: string
  contactPhone: string
  agentId: 0
  headImg: string
  communityId?: Id
  applyDate?: null
}

export const getResCommunityDetail = (communityId: Id) =>
  requestClient.get<ResCommunityDetail>(voteResGetRescommunityDtlInfoPath, { communityId })
export const createCommunity = (body: CommunityForm) => requestClient.post(voteResCreateCommunityPath, body)
export const updateResCommunity = (body: CommunityForm) => requestClient.post(voteResUpdateResCommunityPath, body)

// --- Community audit

const resCommunityPagePath = '/res/community/page'
const resCommunityDetailPath = '/res/community/detail'
const resCommunityEnableChangePath = '/res/community/enable/change'
const resCommunityShowChannelChangePath = '/res/community/show/channel/change'
const voteResGuessDupCommunityPath = '/vote/res/guessDupCommunity.do'
const voteResCheckCommuntityForMgPath = '/vote/res/checkCommuntityForMg.do'

export interface AuditCommunityRow {
  communityId: number
  name: string
  /** 1 not audited, 2 passed, 3 rejected. */
  checkStatus: number
  agentName?: string
  createDate?: string
  /** 1 enabled, 0 hidden. */
  state: number
  fullAddr?: string
  checkDesc?: string
  /** Shown in the mini program: true, 1, "1" or "true". */
  showWechatMiniFlag?: boolean | number | string
  streetId?: Id
}

interface AuditCommunityQuery {
  search: string
  pageNo: number
  pageSize: number
  /** Left out: all. */
  checkStatus?: number
}

/** A community that may be the same as the one being audited. */
export interface DupCommunity {
  id: Id
  name: string
  fullAddress: string
}

export interface CommunityAudit {
  communityId: Id
  communityName: string
  checkDesc: string
  checkStatus: 2 | 3
}

export const pageCommunities = (query: AuditCommunityQuery) => requestClient.get<PageOfRows<AuditCommunityRow>>(resCommunityPagePath, query)
/** Switches between enabled and hidden. */
export const changeCommunityEnable = (communityId: Id) => requestClient.post(resCommunityEnableChangePath, { communityId })
/** `channel` 2: the WeChat mini program. */
export const changeCommunityShowChannel = (body: { communityId: Id; showFlag: boolean; channel: 2 }) =>
  requestClient.post(resCommunityShowChannelChangePath, body)
export const getCommunityDetail = (id: Id) => requestClient.get<{ checkStatus: number } | null>(resCommunityDetailPath, { id })
export const guessDupCommunity = (query: { name: string; streetId?: Id }) =>
  requestClient.get<DupCommunity[] | null>(voteResGuessDupCommunityPath, query)
export const checkCommunityForMg = (body: CommunityAudit) => requestClient.post(voteResCheckCommuntityForMgPath, body)

// --- Community sharing

const resCommunityAgentRelatePath = '/res/community/agent/relate'
const resCommunityAgentRelateUnbindPath = '/res/community/agent/relate/unbind'
const resMaCommunitySharePath = '/res/ma/community/share'

export interface ShareOrganization {
  id: Id
  name: string
}

export interface CommunityShareRelation {
  orgId: Id
  orgName: string
  /** The share may be ended. */
  unbindFlag?: boolean
}

export const listThirdOrganizations = () => requestClient.get<ShareOrganization[]>(secOrganizeListPath, { channelType: 'third' })
export const listCommunityAgentRelations = (community: Id) =>
  requestClient.get<CommunityShareRelation[]>(resCommunityAgentRelatePath, { community })
export const shareCommunity = (body: { communityId: Id; orgId: Id }) => requestClient.post(resMaCommunitySharePath, body)
export const unbindCommunityAgent = (body: { communityId: Id; orgId: Id }) => requestClient.post(resCommunityAgentRelateUnbindPath, body)

// --- Address tree of a community

export const voteResGetAddrNodeByIdPath = '/vote/res/getAddrNodeById.do'
export const voteResGetNextBuildInfoByAddrIdPath = '/vote/res/getNextBuildInfoByAddrId.do'
export const voteResQueryCommunityStructurePath = '/vote/res/queryCommunityStructure.do'
export const resHouseGetPath = '/res/house/get'

/** A group, building, unit or house below a node. */
export interface AddrChildNode {
  id: Id
  name: string
  /** Name without the names of the nodes above: "1702室". */
  singleName?: string
  spellName?: string
  level?: number
  isLeaf?: number
}

export const listAddrChildNodes = (query: { id: Id }) => requestClient.get<AddrChildNode[]>(voteResGetAddrNodeByIdPath, query)

/** A group with its buildings, and these with their units. */
export interface StructureNode {
  key: Id
  title: string
  level: number
  children?: StructureNode[] | null
}

export const getCommunityStructure = (communityId: Id) =>
  requestClient.get<StructureNode[] | null>(voteResQueryCommunityStructurePath, { communityId })

export interface HouseMatch {
  id: Id
  name: string
}

export const findHouses = (query: { communityId: Id; houseName: string }) => requestClient.get<HouseMatch[] | null>(resHouseGetPath, query)

/** A community, or a group, building or unit within one. */
export interface AddrNode {
  addrId: number | string
  name: string
}

/** All that lies directly below an address. */
export const listNextAddrNodes = (addrId: AddrNode['addrId']) =>
  requestClient.get<{ retLst?: AddrNode[] | null } | null>(voteResGetNextBuildInfoByAddrIdPath, {
    addrId,
    pageOn: -1,
    pageSize: -1,
    applyType: 0,
  })
