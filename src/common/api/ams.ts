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

// --- Trade flows and payouts

export const amsTradeFlowUserPagePath = '/ams/trade/flow/user/page'
export const amsIntegralOrderServiceWriteOffApplyPath = '/ams/integral/order/service/writeOff/apply'
export const amsTradeFlowSidelineListPath = '/ams/trade/flow/sideline/list'
export const amsTradeFlowSidelineDetailPath = '/ams/trade/flow/sideline/detail'
export const amsTradeFlowSidelineCheckPath = '/ams/trade/flow/sideline/check'
export const amsTradeFlowSidelineBatchCheckPath = '/ams/trade/flow/sideline/batch/check'
