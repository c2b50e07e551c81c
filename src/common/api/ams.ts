// Points, their exchange, payee accounts and trade flows.
import { requestClient } from '@/common/utils/request'

// --- Points

export const amsBalanceUserAllPath = '/ams/balance/user/all'
export const amsBalanceUserCashOutIngPath = '/ams/balance/user/cashOut/ing'
export const amsBalanceUserCashOutFinishPath = '/ams/balance/user/cashOut/finish'

type Points = number | string | null

export const fetchPoints = () => requestClient.get<Points>(amsBalanceUserAllPath)
export const fetchPointsBeingExchanged = () => requestClient.get<Points>(amsBalanceUserCashOutIngPath)
export const fetchPointsExchanged = () => requestClient.get<Points>(amsBalanceUserCashOutFinishPath)

// --- Payee accounts

export const amsBankListPath = '/ams/bank/list'
export const amsAccountCardListPath = '/ams/account/card/list'
export const amsAccountCardCreatePath = '/ams/account/card/create'
export const amsAccountCardUpdatePath = '/ams/account/card/update'
export const amsAccountCardDetailPath = '/ams/account/card/detail'

/** Where somebody's points are paid out to. */
export interface AccountCard {
  code: string
  /** 1 WeChat, 2 Alipay, 3 a bank card. */
  cardType: number
  /** Of a bank card alone. */
  bankCode: string
  bankName: string
  openBank: string
  cardNum: string
  isDefault: boolean
  contactName: string
  contactPhone: string
}

// --- Trade flows and payouts

export const amsTradeFlowUserPagePath = '/ams/trade/flow/user/page'
export const amsIntegralOrderServiceWriteOffApplyPath = '/ams/integral/order/service/writeOff/apply'
export const amsTradeFlowSidelineListPath = '/ams/trade/flow/sideline/list'
export const amsTradeFlowSidelineDetailPath = '/ams/trade/flow/sideline/detail'
export const amsTradeFlowSidelineCheckPath = '/ams/trade/flow/sideline/check'
export const amsTradeFlowSidelineBatchCheckPath = '/ams/trade/flow/sideline/batch/check'

/** Points that somebody has gained or exchanged. */
export interface TradeFlow {
  tradeTitle: string
  createTime: string
  balance: number | string
  status: number
  statusText: string
}

/** Points that somebody wants paid out. */
export interface PayoutOrder {
  payOrderNo: string
  tradeTitle: string
  userName: string
  userPhone: string
  orgName: string
  balance: number | string
  createTime: string
  submitRemarks?: string
  /** A number, sent as text. */
  status: string
  statusText: string
  /** Of the auditor, with the time and a picture that proves the payment. */
  remarks?: string
  checkUserName?: string
  checkTime?: string
  checkImageUrl?: string
  /** Told with a single order, not on the list. */
  account?: AccountCard | null
}
