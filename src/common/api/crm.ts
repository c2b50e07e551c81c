// Households, their owners, and the changes that owners ask for.
import { requestClient, type PageOfRows } from '@/common/utils/request'

type Id = number | string

// --- Households

export const dmCustListPath = '/crm/dm/cust/list'
export const custTagListPath = '/crm/cust/tag/list'

export interface Household {
  /** The household code, `custCode` elsewhere. */
  code: string
  /** Address id of the house. */
  houseId: Id
  houseName: string
  ownerName: string
  /** Voting area in m². */
  buildArea: number
  phoneNum: string
  tagList?: { text: string; remark?: string }[]
}

export interface HouseholdQuery {
  communityId: Id | null
  /** House, name or phone number. */
  name: string
  groupId?: Id
  tagCodeList: string[]
  pageNo: number
  pageSize: number
}

export const listHouseholds = (body: HouseholdQuery) => requestClient.post<PageOfRows<Household>>(dmCustListPath, body)
/** `type` 1: tags of houses. */
export const listCustTags = (type = 1) => requestClient.get<{ code: string; text: string }[] | null>(custTagListPath, { type })

// --- Persons and phone numbers of a household

export const houseOwnerListPath = '/crm/dm/house/owner/list'
export const houseOwnerAddPath = '/crm/dm/house/owner/add'
export const houseOwnerModifyPath = '/crm/dm/house/owner/modify'
export const houseOwnerDeletePath = '/crm/dm/house/owner/delete'
export const custPhoneAddPath = '/crm/dm/cust/phone/add'
export const custPhoneRemovePath = '/crm/dm/cust/phone/remove'
const modifyInvolveActivityListPath = '/crm/modify/involve/activity/list'

export interface HouseOwner {
  code: string
  name: string
  /** 1 owner, 2 family member, 3 tenant. */
  role: number
  roleMsg: string
  headImage?: string
  /** `auth`: verified by the carrier's real-name check. */
  phoneNums?: { phoneNum: string; auth: boolean }[]
}

export interface HouseOwners {
  owners?: HouseOwner[] | null
  /** Numbers known for the house but not tied to a person. */
  phoneNums?: string[] | null
}

interface OwnerForm {
  name: string
  phoneNums: string[]
  /** 1 owner, 2 family member, 3 tenant. */
  roleType: number
  headImg: string
}

export interface HouseOwnerAddition extends OwnerForm {
  houseId: Id
  /** Every house that gets the person, by address id. */
  houseIds: Id[]
}

export interface HouseOwnerChange extends OwnerForm {
  code: string
  /** Every household that the change reaches. */
  custCodes: string[]
}

export const listHouseOwners = (custCode: string) => requestClient.get<HouseOwners>(houseOwnerListPath, { custCode })
export const addHouseOwner = (body: HouseOwnerAddition) => requestClient.post(houseOwnerAddPath, body)
export const modifyHouseOwner = (body: HouseOwnerChange) => requestClient.post(houseOwnerModifyPath, body)
export const deleteHouseOwner = (body: { code: string; custCodes: string[] }) => requestClient.post(houseOwnerDeletePath, body)
export const addCustPhones = (body: { custCodes: string[]; phoneNums: string[] }) => requestClient.post(custPhoneAddPath, body)
export const removeCustPhone = (body: { custCodes: string[]; phoneNum: string }) => requestClient.post(custPhoneRemovePath, body)
/** Returns a text that names the running meetings and surveys that a change of these households affects; empty if there are none. */
export const listInvolvedActivities = (body: { communityId: Id; custCodeList: string[] }) =>
  requestClient.post<string | null>(modifyInvolveActivityListPath, body)

// --- Tags of one house

export const custInsTagListPath = '/crm/cust/ins/tag/list'
export const custInsTagModifyPath = '/crm/cust/ins/tag/modify'

export interface HouseTag {
  tagCode: string
  text: string
  /** The house has this tag. */
  chooseFlag: boolean
  remark: string
}

export interface HouseTagChange {
  code: string
  /** Every household that gets the tags. */
  custList: string[]
  tagList: { tagCode: string; remark: string }[]
}

export const listHouseTags = (code: string) => requestClient.get<HouseTag[] | null>(custInsTagListPath, { code })
export const modifyHouseTags = (body: HouseTagChange) => requestClient.post(custInsTagModifyPath, body)

// --- Other houses of the same owner

export const ballotPredictionMultipleHousePath = '/ballot/prediction/multiple/house'

export interface VoterHouseOfOwner {
  custCode: string
  addrId: Id
  houseName: string
  userName: string
  /** Phone numbers of the owner, as one text. */
  totalBillId: string
  totalCertCode?: string
}

export interface MultipleHouseInfo {
  isMultiple: boolean
  /** All houses of the owner, including the one in the request. */
  baseVoterHouseLst?: VoterHouseOfOwner[] | null
}

export const predictMultipleHouses = (custCode: string) =>
  requestClient.post<MultipleHouseInfo>(ballotPredictionMultipleHousePath, { custCode })
export const predictMultipleHousesByAddress = (addrId: Id) =>
  requestClient.get<MultipleHouseInfo>(ballotPredictionMultipleHousePath, { addrId })

// --- Changes that wait for an audit

export const crmDmCustChangeCountPath = '/crm/dm/cust/change/count'
export const crmDmCustChangeRecordPath = '/crm/dm/cust/change/record'
export const crmDmCustChangeApplyDetailPath = '/crm/dm/cust/change/apply/detail'
export const crmDmCustChangeCheckPath = '/crm/dm/cust/change/check'

/** A row of the audit list. */
export interface OwnerChangeApply {
  id: Id
  communityName: string
  houseName: string
  createDate: string
  custName: string
  phoneNum: string
  certCode?: string
  applySource: string
  identityType: string
  /** 1 waits, 2 passed, 3 rejected, 4 on hold. */
  checkStatus: number
  checkerName?: string
}

export interface OwnerChangeQuery {
  housePhone: string
  ownerName: string
  checkStatus: number
  /** 1 owner, 2 family member, 3 tenant, null: all. */
  identityType: number | null
  /** Id of the community, if the user has chosen one. Empty: all communities. */
  communityIds: Id[]
  pageNo: number
  pageSize: number
}

/** Requested change to the data of a house, beside the data before the change. */
export interface OwnerChangeDetail {
  id: Id
  communityName: string
  houseName: string
  houseId: Id
  applySource: string
  applicantName?: string
  /** 1 owner, 2 family member, 3 tenant. */
  identityType: number
  checkStatus: number
  oldBuildArea?: number | string
  buildArea?: number | string
  oldTotalName?: string
  totalName?: string
  /** The name after the audit. */
  finalName?: string
  oldTotalPhone?: string
  totalPhone?: string
  finalPhone?: string
  totalCertCode?: string
  applyPhoneNum?: string
  applyCertCode?: string
  /** Addresses of the proof documents. */
  attach?: string[]
}

export interface OwnerChangeAuditForm {
  id: Id
  checkStatus: 2 | 3 | 4
  checkMsg: string
  remark: string
  /** 1: tell the applicant by SMS. */
  sendSmsFlag: 0 | 1
  ownerName?: string
  ownerPhone?: string
  ownerCertCode?: string
  buildArea?: number | string
  /** Other households of the owner to which the approved change also applies. */
  custCodes?: string[]
}

export const countOwnerChanges = () => requestClient.get<number | null>(crmDmCustChangeCountPath)
export const listOwnerChanges = (body: OwnerChangeQuery) =>
  requestClient.post<PageOfRows<OwnerChangeApply>>(crmDmCustChangeRecordPath, body)
export const fetchOwnerChange = (id: Id) => requestClient.get<OwnerChangeDetail>(crmDmCustChangeApplyDetailPath, { id })
export const auditOwnerChange = (body: OwnerChangeAuditForm) => requestClient.post(crmDmCustChangeCheckPath, body)

// --- Staff

export const crmDeptStaffListPath = '/crm/dept/staff/list'
export const crmDeptStaffUserListPath = '/crm/dept/staff/user/list'

export interface StaffMember {
  opId: number
  staffName: string
  /** The phone number; some have given none. */
  tel?: string | null
  /** The organisation that they act for now. */
  currentOrgName?: string | null
}

/** Returns the staff of all departments at once. */
export const listDeptStaff = () =>
  requestClient.get<{ data?: StaffMember[] | null } | null>(crmDeptStaffListPath, {
    pageNo: 1,
    pageSize: -1,
    staffName: '',
    deptId: 0,
    all: true,
  })

export interface StaffUser {
  userCode: string
  /** The name. */
  title: string
  phone: string
}

/** Returns the staff of the user's organisation. */
export const listDeptStaffUsers = () => requestClient.get<StaffUser[] | null>(crmDeptStaffUserListPath)
