// Points, their exchange, payee accounts and trade flows.
import { requestClient, type PageOfRows } from '@/common/utils/request'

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

/** An account to which points are paid out. */
export interface AccountCard {
  code: string
  /** 1 WeChat, 2 Alipay, 3 a bank card. */
  cardType: number
  /** Only for bank cards: the bank and its branch. */
  bankCode: string
  bankName: string
  openBank: string
  cardNum: string
  isDefault: boolean
  contactName: string
  contactPhone: string
}

export interface Bank {
  text: string
  value: string
}

export const listBanks = () => requestClient.get<Bank[]>(amsBankListPath)
/** Returns the user's accounts, in the server's order. */
export const listAccountCards = () => requestClient.get<AccountCard[] | null>(amsAccountCardListPath)
export const fetchAccountCard = (code: string) => requestClient.get<AccountCard | null>(amsAccountCardDetailPath, { code })
export const createAccountCard = (card: Omit<AccountCard, 'code'>) => requestClient.post(amsAccountCardCreatePath, card)
export const updateAccountCard = (card: AccountCard) => requestClient.post(amsAccountCardUpdatePath, card)

// --- Trade flows and payouts

export const amsTradeFlowUserPagePath = '/ams/trade/flow/user/page'
export const amsIntegralOrderServiceWriteOffApplyPath = '/ams/integral/order/service/writeOff/apply'
export const amsTradeFlowSidelineListPath = '/ams/trade/flow/sideline/list'
export const amsTradeFlowSidelineDetailPath = '/ams/trade/flow/sideline/detail'
export const amsTradeFlowSidelineCheckPath = '/ams/trade/flow/sideline/check'
export const amsTradeFlowSidelineBatchCheckPath = '/ams/trade/flow/sideline/batch/check'
const amsTradeFlowSidelineBatchCalculatePath = '/ams/trade/flow/sideline/batch/calculate'

/** Points that a user has gained, or has asked to exchange. */
export interface TradeFlow {
  tradeTitle: string
  createTime: string
  balance: number | string
  status: number
  statusText: string
}

/** Request of a user to have points paid out. */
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
  /** Remark of the auditor, with the auditor's name, the time, and a picture that proves the payment. */
  remarks?: string
  checkUserName?: string
  checkTime?: string
  checkImageUrl?: string
  /** Only in the detail of an order, not on the list. */
  account?: AccountCard | null
}

interface FlowQuery {
  /** Part of the project's name. */
  search: string
  /** "YYYY-MM-DD"; empty: any day. */
  dayTime: string
  pageNo: number
  pageSize: number
}

interface TradeFlowQuery extends FlowQuery {
  /** 1 gained, 4 exchanged. */
  payFlag: number
}

export interface PayoutQuery extends FlowQuery {
  /** 1 waiting orders, 2 decided orders. */
  status: number
}

export interface PageOfPayouts extends PageOfRows<PayoutOrder> {
  /** Total of all pages, not only of this page. */
  attach?: { totalAmount?: number | string | null } | null
}

/** An auditor's decision. */
export interface PayoutDecision {
  /** 1 paid, 2 refused. */
  status: 1 | 2
  remark: string
  /** Proves the payment; may be empty. */
  checkImageUrl: string
}

export const listTradeFlows = (query: TradeFlowQuery) => requestClient.get<PageOfRows<TradeFlow>>(amsTradeFlowUserPagePath, query)
/** Exchanges all points that the user holds. */
export const exchangePoints = (accountCardCode: string) => requestClient.post(amsIntegralOrderServiceWriteOffApplyPath, { accountCardCode })

export const listPayoutOrders = (query: PayoutQuery) => requestClient.get<PageOfPayouts>(amsTradeFlowSidelineListPath, query)
export const fetchPayoutOrder = (payOrderNo: string) =>
  requestClient.get<PayoutOrder | null>(amsTradeFlowSidelineDetailPath, { payOrderNo })
/** Returns the sum of the points of several orders. */
export const calculatePayoutBatch = (payOrderNos: string[]) =>
  requestClient.post<number | string | null>(amsTradeFlowSidelineBatchCalculatePath, { payOrderNos })
export const checkPayoutOrder = (body: PayoutDecision & { payOrderNo: string }) => requestClient.post(amsTradeFlowSidelineCheckPath, body)
export const checkPayoutBatch = (body: PayoutDecision & { payOrderNos: string[] }) =>
  requestClient.post(amsTradeFlowSidelineBatchCheckPath, body)
