// Allocation of the recorded calls of a service order to supervisors.
import { requestClient } from '@/common/utils/request'
import type { AddressRange, CallAllocation } from './callAllocation'

const overseeUserPath = '/cs/assign/oversee/user/get'
export const overseeAllocationCountPath = '/cs/assign/oversee/allocation/count'
export const overseeAllocationPath = '/cs/assign/oversee/allocation'

/** A supervisor, who listens to recorded calls and passes or rejects them. */
export interface OverseeUser {
  userCode: string
  nick: string
  phone: string
  /** Recordings that are still to be checked. */
  noOverseeCount: number
  /** All recordings that are allocated to the supervisor. */
  totalCount: number
}

/** Conditions for recordings; an empty list or text sets no limit. */
export interface OverseeSearchForm {
  /** The service order. */
  assignCode: string
  /** Code of the owners' meeting or survey that owners are called for. `projectType` is its kind: 1000 a meeting, 1001 a survey. */
  projectCode: string
  projectType: number
  /** Name, house number or phone. */
  search: string
  addressList: AddressRange[]
  visitResultList: number[]
  remarks: string
  /** 0 all, 1 allocated, 2 not allocated. */
  allocationFlag: number
  /** Codes of the supervisors to whom the recordings are allocated. */
  userCodeList: string[]
  /** Only calls between these two times, such as "2026-12-31 08:30:00". */
  startDate: string
  endDate: string
  /** 0 not checked, 1 passed, 2 not passed; null or left out: all. */
  overseeStatus?: number | null
}

/** `assignCode` is the code of the service order. */
export const getOverseeUsers = (assignCode: string) => requestClient.get<OverseeUser[] | null>(overseeUserPath, { assignCode })
export const countRecordings = (search: OverseeSearchForm) => requestClient.post<number | string | null>(overseeAllocationCountPath, search)
export const allocateRecordings = (body: CallAllocation<OverseeSearchForm>) => requestClient.post(overseeAllocationPath, body)
