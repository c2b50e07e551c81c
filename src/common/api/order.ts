// Service orders: the activity market, and the user's own applications and work.
import { requestClient, type PageOfRows } from '@/common/utils/request'

// --- Market

export const orderGoodMarketListPath = '/order/good/market/list'
export const orderGoodsDetailBycodePath = '/order/goods/detail/bycode'
export const orderGoodsDetailBysharePath = '/order/goods/detail/byshare'
export const orderGoodsCodeBysharePath = '/order/goods/code/byshare'
export const orderShareTypePath = '/order/share/type'

export interface MarketGoods {
  /** The goods code. */
  code: string
  communityName: string
  goodsName: string
  goodsImage: string
  /** Points per unit. */
  amount?: number
  /** The unit, as a word. */
  settleModeText: string
  startTime: string
  endTime: string
  /** Names of the service channels. */
  openChannelsText?: string[]
  cityName?: string
  address?: string
}

export interface MarketQuery {
  search: string
  /** Empty text: all cities. */
  cityCode: number | string
  /** 1 at the door, 2 by phone, 3 vote supervision by phone, 4 banners and notices, 5 materials; left out: all. */
  serviceChannel?: number
  pageNo: number
  pageSize: number
}

export const listMarketGoods = (query: MarketQuery) => requestClient.get<PageOfRows<MarketGoods>>(orderGoodMarketListPath, query)
/** The kind of a scanned or copied code: "goodsShare", "appQrcodeLogin" ... */
export const fetchShareCodeType = (query: { code: string }) => requestClient.get<string>(orderShareTypePath, query)
export const getGoodsCodeByShare = (code: string) => requestClient.get<string>(orderGoodsCodeBysharePath, { code })

export interface GoodsDetail {
  /** Code of the order, for pages that know only its share code. */
  goodsCode?: string
  goodsName: string
  merchantName: string
  goodsType: number
  goodsTypeName: string
  displayImages?: string[] | null
  contactName: string
  contactPhone: string
  contactWechatQrcodeUrl?: string
  /** Communities that the order serves; the app shows the first one. */
  communitys?: { communityName: string; communityImage?: string; fullAddress: string }[] | null
  communityPosition: string
  workStartTime: string
  workEndTime: string
  /** When and where to turn up. */
  attendanceTime: string
  attendanceAddress: string
  /** Special requirements. */
  description?: string
}

export const fetchGoodsDetailByCode = (code: string) => requestClient.get<GoodsDetail | null>(orderGoodsDetailBycodePath, { code })
export const fetchGoodsDetailByShare = (code: string) => requestClient.get<GoodsDetail | null>(orderGoodsDetailBysharePath, { code })

// --- Service work of the user

export const orderServiceWorkListPath = '/order/service/work/list'
export const orderServiceWorkCountPath = '/order/service/work/count'

export interface ServiceWorkItem {
  goodsCode: string
  goodsName: string
  goodsImage: string
  communityName?: string
  merchantName?: string
  /** Names of the channels that the user takes part in. */
  openChannelsText?: string[]
}

/** `valid`: true for open work, false for what has ended. */
export const listServiceWork = (query: { valid: boolean; pageNo: number; pageSize: number }) =>
  requestClient.get<PageOfRows<ServiceWorkItem>>(orderServiceWorkListPath, query)
export interface ServiceWorkCounts {
  total: number
  noEndNum: number
  endNum: number
}
export const countServiceWork = () => requestClient.get<ServiceWorkCounts>(orderServiceWorkCountPath)

// --- The user's applications to serve

export const orderUserApplyOrderListPath = '/order/user/apply/order/list'
export const orderUserApplyOrderCountPath = '/order/user/apply/order/count'
export const orderUserApplyOrderDetailPath = '/order/user/apply/order/detail'
export const orderUserOrderApplyPath = '/order/user/order/apply'
export const orderUserOrderCancelPath = '/order/user/order/cancel'
export const orderServiceOrderApplyPath = '/order/service/order/apply'
export const orderServiceOrderCancelPath = '/order/service/order/cancel'
export const orderServiceOrderConfirmPath = '/order/service/order/confirm'

export interface ServiceOrderApply {
  /** The application's code, `applyCode` elsewhere. */
  code: string
  orderCode?: string
  /** 1 under review, 2 waits for the user's confirmation, 3 passed, 4 rejected, 5 cancelled. */
  applyStatus: number
  applyStatusText: string
  communityName?: string
  goodsName: string
  goodsImage: string
  openChannelsText?: string[]
  /** Names of the channels that were not granted. */
  failChannelsText?: string[]
  applyTime: string
}

export interface AppliedChannel {
  /** 3: granted. */
  serviceStatus: number
  image: string
  typeText: string
  amount?: number | string
  settleModeText: string
  workStartDay: string
  workEndDay: string
  /** People to call about the service. */
  leaders?: { phone: string }[]
}

export interface ServiceOrderApplyDetail {
  goodsImage: string
  goodsName: string
  goodsTypeText: string
  /** The reviewer's reason. */
  feedback?: string
  channels?: AppliedChannel[]
}

export interface ServiceOrderApplyQuery {
  applyStatus: number[]
  search: string
  pageNo: number
  pageSize: number
}

export interface ServiceOrderDecision {
  applyCode: string
  /** 3 accept, 4 refuse. */
  status: 3 | 4
  feedback: string
}

export const listServiceOrderApplies = (body: ServiceOrderApplyQuery) =>
  requestClient.post<PageOfRows<ServiceOrderApply>>(orderUserApplyOrderListPath, body)
export const countServiceOrderApplies = () =>
  requestClient.get<{ status: number; count: number; statusText: string }[]>(orderUserApplyOrderCountPath)
export const fetchServiceOrderApply = (applyCode: string) =>
  requestClient.get<ServiceOrderApplyDetail>(orderUserApplyOrderDetailPath, { applyCode })
export const cancelServiceOrderApply = (applyCode: string) => requestClient.post(orderServiceOrderCancelPath, { applyCode })
export const confirmServiceOrder = (body: ServiceOrderDecision) => requestClient.post(orderServiceOrderConfirmPath, body)
export interface GoodsApplication {
  goodsCode: string
  /** Account to which the service is paid. */
  accountCode: string
  applyMsg: string
}
/** Applies for all service channels of an order at once. */
export const applyUserOrder = (body: GoodsApplication) => requestClient.post(orderUserOrderApplyPath, body)
export const cancelUserOrder = (body: { orderCode: string; cancelMsg: string }) => requestClient.post(orderUserOrderCancelPath, body)

// --- Orders of an activity

export const orderGoodPagePath = '/order/good/page'
export const orderGoodLeaderListPath = '/order/good/leader/list'

/** Person in charge of an activity. */
export interface GoodLeader {
  name: string
  phone: string
}

/**
 * Returns the people in charge of return visits. `type`: 1 by phone, 2 at the door. `sCode` is the activity's code, `goodsType` its
 * kind: 1000 an owners' meeting.
 */
export const listGoodLeaders = (body: { sCode: string; goodsType: number; type: number }) =>
  requestClient.post<GoodLeader[] | null>(orderGoodLeaderListPath, body)

// --- Limits for calls, and rules for visits at the door

export const orderContentConfigVoiceCallGetPath = '/order/content/config/voice/call/get'
export const orderContentConfigVoiceCallModifyPath = '/order/content/config/voice/call/modify'
export const orderContentConfigAdvancedOfflineByactivitycodeGetPath = '/order/content/config/advanced/offline/byactivitycode/get'

/** Returns the rules for visits at the door. `checkJoinCode`: canvassers must enter the join code if the owner took a code. */
export const fetchDoorVisitRules = (activityCode: string) =>
  requestClient.get<{ checkJoinCode?: boolean } | null>(orderContentConfigAdvancedOfflineByactivitycodeGetPath, { activityCode })
