// Settings of outbound calls: SIP accounts, the numbers from which telephonists call, and limits for calls.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import { secMaUserByNickPath } from './app'
import { orderContentConfigVoiceCallGetPath, orderContentConfigVoiceCallModifyPath, orderGoodPagePath } from './order'

// --- Telephonists

export interface Telephonist {
  /** The user code. */
  code: string
  nick: string
  phone: string
}

export const findTelephonists = (nick: string) => requestClient.get<Telephonist[] | null>(secMaUserByNickPath, { nick })

// --- Numbers from which telephonists call

export const callChannelDisplayListPath = '/cs/v2/call/channel/display/list'
export const callerBindPath = '/cs/v2/oper/caller/bind'

export interface CallChannelOption {
  channelType: number | string
  channelName: string
  /** Numbers to choose from. Owners see the chosen number when a telephonist calls. */
  displayNumList?: string[] | null
}

export interface CallerBinding {
  userCode: string
  caller: string
  channelType: number | string
  displayNum: string
  /** Region and carrier of the number in `caller`. */
  cityName: string
  serviceProvider: string
}

export const listCallChannels = () => requestClient.get<CallChannelOption[] | null>(callChannelDisplayListPath)
export const bindCaller = (body: CallerBinding) => requestClient.post(callerBindPath, body)

// --- SIP accounts

export const sipAccountPagePath = '/cs/v2/sip/account/page'
export const sipAccountAddPath = '/cs/v2/sip/account/add'
export const sipAccountModifyPath = '/cs/v2/sip/account/modify'
export const sipAccountDeletePath = '/cs/v2/sip/account/del'
export const sipAccountUserRelatePath = '/cs/v2/sip/account/user/relate/modify'
export const sipAccountUserUnrelatePath = '/cs/v2/sip/account/user/relate/del'
export const sipDisplayNumPagePath = '/cs/v2/sip/display/num/page'

/** Kind of a telephonist's seat: 6 a softphone, 8 a web page. */
export type SeatType = 6 | 8

export interface SipAccount {
  /** Name of the account. Requests identify the account by this name. */
  account: string
  password: string
  /** Kind of seat in words, such as "网页版坐席". */
  callChannelMsg: string
  /** Number that owners see. `displayNum` adds the city: "05718883101(杭州)". */
  phone: string
  displayNum: string
  companyProvide: string
  /** Telephonist who has the seat; empty for a free seat. */
  telOperInfo: string
}

export interface SipAccountQuery {
  search: string
  telNick: string
  callChannel: SeatType
  /** 1 with a telephonist, 2 without; undefined: all. */
  relateTeler?: number
  pageNo: number
  pageSize: number
}

export interface SipDisplayNumber {
  displayNum: string
  cityName: string
  canChooseFlag?: boolean
  /** Phones warn their users of calls from this number. */
  tagFlag?: boolean
  /** The organisation for which it is reserved. */
  exclusiveOrg?: string
  phoneRelateAccountCount?: number
  dayCallTime?: number
  schedulingBatch?: string
  sipLine?: string
  companyName?: string
  companyProvide?: string
  authInfo?: string
}

export const listSipAccounts = (body: SipAccountQuery) => requestClient.post<PageOfRows<SipAccount>>(sipAccountPagePath, body)
/** Searches the accounts of both kinds of seats. `isWhole`: false if there are more accounts than returned. */
export async function findSipAccounts(search: string): Promise<{ accounts: SipAccount[]; isWhole: boolean }> {
  const pageOf = async (callChannel: SeatType) =>
    (await listSipAccounts({ search, telNick: '', callChannel, pageNo: 1, pageSize: 20 })).data
  const pages = await Promise.all([pageOf(6), pageOf(8)])
  const accounts = ([] as SipAccount[]).concat(...pages.map((page) => page?.data ?? []))
  return { accounts, isWhole: pages.every((page) => (page?.totalPage ?? 1) <= 1) }
}
export const addSipAccount = (body: { account: string; displayNum: string; password: string; callChannel: SeatType }) =>
  requestClient.post(sipAccountAddPath, body)
export const modifySipAccount = (body: { account: string; displayNum: string }) => requestClient.post(sipAccountModifyPath, body)
export const deleteSipAccount = (account: string) => requestClient.post(sipAccountDeletePath, { account })
export const relateTelephonist = (body: { account: string; telUserCode: string }) => requestClient.post(sipAccountUserRelatePath, body)
export const unrelateTelephonist = (account: string) => requestClient.post(sipAccountUserUnrelatePath, { account })
export const listSipDisplayNumbers = () =>
  requestClient.get<PageOfRows<SipDisplayNumber> | null>(sipDisplayNumPagePath, {
    displayNum: '',
    companyName: '',
    pageNo: -1,
    pageSize: -1,
  })

// --- Limits for the calls of a service order

/** Service order for whose calls the user can set limits. */
export interface CalledOrder {
  code: string
  name: string
  statusText?: string
  communityName?: string
  doneTime?: string
  doneUserName?: string
}

export interface CallLimits {
  dayCalledCount: number | string | null
  dayVoterCount: number | string | null
  projectCalledCount: number | string | null
  projectVoterCount: number | string | null
}

/** `typeList`: 1000 votes, 1001 surveys. */
export const listCalledOrders = (body: { search: string; typeList: number[]; pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<CalledOrder>>(orderGoodPagePath, body)
export const getCallLimits = (goodsCode: string) => requestClient.get<CallLimits | null>(orderContentConfigVoiceCallGetPath, { goodsCode })
export const saveCallLimits = (body: CallLimits & { goodsCode: string }) => requestClient.post(orderContentConfigVoiceCallModifyPath, body)
