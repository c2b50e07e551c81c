// Allocation of the calls of a service order to telephonists.
import { requestClient, type PageOfRows } from '@/common/utils/request'

type Id = number | string

const telephonistListPath = '/cs/assign/tel/user/get'
const callAllocationCountPath = '/cs/assign/allocation/count/get'
const callAllocationPagePath = '/cs/assign/allocation/page'
const callAllocationPath = '/cs/assign/call/allocation'

export interface TelephonistEntry {
  userCode: string
  /** Some telephonists have no name. */
  nick: string
  phone: string
  /** Calls that are still to be made. */
  noCallCount: number
  /** All calls that are allocated to the telephonist. */
  totalCount: number
}

/** An address, with all houses below it. */
export interface AddressRange {
  /** 1 community, 2 group, 3 building, 4 unit, 5 house. */
  level: number
  addrId: Id
}

/** Conditions for calls; an empty list sets no limit. */
export interface CallAllocationSearch {
  /** The service order. */
  assignCode: string
  /** Code of the owners' meeting or survey that owners are called for. `projectType` is its kind: 1000 a meeting, 1001 a survey. */
  projectCode: string
  projectType: number
  /** Name, house number or phone. */
  search: string
  remarks: string
  addressList: AddressRange[]
  /** 1 has not joined, 2 joined without a vote, 3 voted. */
  voterStatus: number[]
  visitResultList: number[]
  /** 0 all, 1 right numbers, 2 wrong ones. */
  mistakePhoneFlag: number
  /** 0 all, 1 may still be called, 2 were called as often as allowed. */
  callLimit: number
  /** 0 all, 1 allocated, 2 not allocated. */
  allocationFlag: number
  /** Codes of the telephonists to whom the calls are allocated. */
  telUserCodeList: string[]
  /** 0 all, 1 not called yet, 2 called. */
  callType: number
  /** Number of earlier calls to the phone number; null: any. */
  callTime: string | null
  /** 1: only owners who may be asked again, for instance because they wanted a later call. */
  assignFlag: number
  /** 2: only owners whose vote by phone a supervisor has rejected. */
  overseeStatus?: number
  /** In m², with two decimals. */
  minBuildArea?: string
  maxBuildArea?: string
  targetType: 1
}

/** Conditions for the calls or recordings to allocate, with the share of each person. */
export type CallAllocation<Search = CallAllocationSearch> = Search & {
  assignTitle: string
  callerAllocationDetailList: CallShare[]
}

export interface CallShare {
  userCode: string
  nick: string
  phone: string
  /** How many calls. */
  num: number
}

export interface AllocatedCallRow {
  house: string
  buildArea: number
  name: string
  phone: string
  /** Whether the house has joined and voted, in words. */
  statusMsg: string
  callTimes?: number | null
  callLimitFlag?: boolean
  /** Telephonist to whom the call is allocated. */
  telOpName?: string | null
  lastVisitResultMsg?: string | null
}

export const listTelephonists = (assignCode: string) => requestClient.get<TelephonistEntry[] | null>(telephonistListPath, { assignCode })
export const countCallsToAllocate = (search: CallAllocationSearch) =>
  requestClient.post<number | string | null>(callAllocationCountPath, search)
export const listCallsToAllocate = (body: CallAllocationSearch & { pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<AllocatedCallRow>>(callAllocationPagePath, body)
export const allocateCalls = (body: CallAllocation) => requestClient.post(callAllocationPath, body)
