// People who serve an order, their applications, and the dispatch of work.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { ServiceOrderApply } from './order'

export const orderServiceWorkUserListPath = '/order/service/work/user/list'
export const orderServiceApplyUserListPath = '/order/service/apply/user/list'
export const orderServiceOrderCheckPath = '/order/service/order/check'
export const orderServiceChannelChangePath = '/order/service/channel/change'
export const orderServiceOrderAllotPath = '/order/service/order/allot'
export const orderUserDispatchhistoryListPath = '/order/user/dispatchhistory/list'
export const secMaVolunteerGetPath = '/sec/ma/volunteer/get'

interface Paging {
  goodsCode: string
  /** A name or an account. */
  search: string
  pageNo: number
  pageSize: number
}

/** A service channel of a person. */
export interface PersonChannel {
  /** The kind of service. */
  value: number
  label: string
  /** Granted, and not taken back since. */
  valid: boolean
}

export interface ServiceWorkUser {
  userCode: string
  userName: string
  userPhone: string
  channels?: PersonChannel[] | null
  /** Code of the inspection project. Missing for other orders, whose people have no attendance records. */
  assignCode?: string
  doneTime?: string
}

/** `serviceChannel` 0: all. */
export const listServiceWorkUsers = (query: Paging & { serviceChannel: number }) =>
  requestClient.get<PageOfRows<ServiceWorkUser>>(orderServiceWorkUserListPath, query)

/** Application as a manager sees it. */
export interface VolunteerApply extends Pick<ServiceOrderApply, 'code' | 'applyStatus' | 'applyStatusText' | 'applyTime'> {
  userName: string
  userPhone: string
  channels?: PersonChannel[] | null
  /** Comment of the manager who has decided on the application. */
  feedback?: string
}

/** `applyStatus` 0: all. */
export const listVolunteerApplies = (query: Paging & { applyStatus: number }) =>
  requestClient.get<PageOfRows<VolunteerApply>>(orderServiceApplyUserListPath, query)

export interface ApplyCheck {
  applyCode: string
  /** Channels that are granted; for a refused application, all its channels. */
  serviceChannels: number[]
  /** 3 pass, 4 refuse. */
  checkStatus: 3 | 4
  feedback: string
}

export const checkServiceApplication = (body: ApplyCheck) => requestClient.post(orderServiceOrderCheckPath, body)

/** Replaces the channels of a person. Without channels, the person no longer serves the order. */
export const changeServiceChannels = (body: { goodsCode: string; userCode: string; serviceChannels: number[] }) =>
  requestClient.post(orderServiceChannelChangePath, body)

// --- Dispatch

export interface VolunteerAccount {
  /** The user's code; some accounts have none. */
  code?: string
  nick: string
  phone: string
}

/** Finds people by their phone number or name. */
export const findVolunteers = (search: string) => requestClient.get<VolunteerAccount[] | null>(secMaVolunteerGetPath, { search })

export interface DispatchHistoryEntry {
  serviceChannel: number
  serviceChannelText: string
  dispatchUserCode: string
  /** Some people have no name. */
  dispatchUserName?: string
}

/** Returns the work that the user has given out lately. Each entry names one person and one kind of service. */
export const listDispatchHistory = (search: string) =>
  requestClient.get<PageOfRows<DispatchHistoryEntry>>(orderUserDispatchhistoryListPath, { search, pageNo: 1, pageSize: 50, type: 2 })

export const allotServiceOrder = (body: { serviceChannels: number[]; goodsCode: string; userCodes: string[] }) =>
  requestClient.post(orderServiceOrderAllotPath, body)
