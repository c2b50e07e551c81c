/*
 * Answers the calls by which users see their own points coming in and going out and ask for a
 * payout, and by which payouts are listed, totalled and decided. The handlers work on the shared
 * lists of payouts and gains. Single and batch decisions both turn order numbers into records
 * first and then meet in one function, so the same checks hold for both.
 */
import type { PageOfPayouts, PayoutDecision, PayoutOrder, TradeFlow } from '@/common/api/ams'
import type { PageOfRows } from '@/common/utils/request'
import { sumOfAmounts } from '@/common/utils/amounts'
import { accountCards } from '../../records/money/accountCards'
import { payoutByNo, payouts, payoutStates, payoutStateTexts, type Payout } from '../../records/money/payouts'
import { decidePayout, exchangePoints, gains } from '../../records/money/points'
import { fail, pageOf, service, type Call } from '../../service'

const orderByNo = (payOrderNo: unknown) => payoutByNo(payOrderNo) ?? fail('打款申请不存在')
/**
 * The Set drops repeated numbers, so a payout sent twice is summed and decided once. One unknown
 * number fails the whole call before anything is decided.
 */
const ordersOf = (payOrderNos: string[]) => [...new Set(payOrderNos)].map(orderByNo)

/**
 * Takes userCode out of the answer and turns the status into a string. The text is looked up with
 * the number.
 */
const told = ({ userCode: _userCode, ...order }: Payout): PayoutOrder => ({
  ...order,
  status: String(order.status),
  statusText: payoutStateTexts[order.status],
})

/**
 * Takes the query first and returns the filter for single rows. Both defaults are empty strings,
 * which match every row. dayTime is compared with the start of createTime.
 */
const isMeant =
  ({ search = '', dayTime = '' }: Call['query']) =>
  ({ tradeTitle, createTime }: Pick<TradeFlow, 'tradeTitle' | 'createTime'>) =>
    tradeTitle.includes(search.trim()) && createTime.startsWith(dayTime)

function decide(orders: Payout[], { body, user }: Call<PayoutDecision>) {
  const { status, remark: remarks, checkImageUrl } = body
  if (status !== 1 && status !== 2) fail('请选择审核结果')
  // Either all payouts of a batch are decided, or none.
  if (!orders.length || orders.some((order) => order.status !== payoutStates.waiting)) fail('该申请已处理，请刷新后重试')
  for (const order of orders) decidePayout(order, status === 1, { remarks, checkImageUrl, checkUserName: user.name })
}

export default service({
  'GET /ams/trade/flow/user/page': ({ query, user }): PageOfRows<TradeFlow> => {
    const isOwn = ({ userCode }: { userCode: string }) => userCode === user.opCode
    // Query values are compared as strings. '4' selects payouts, any other value or none selects
    // gains, which have no state of their own and get a fixed one.
    const flows =
      query.payFlag === '4'
        ? payouts.filter(isOwn).map(({ tradeTitle, createTime, balance, status }) => ({
            tradeTitle,
            createTime,
            balance,
            status,
            statusText: payoutStateTexts[status],
          }))
        : gains
            .filter(isOwn)
            .map(({ tradeTitle, createTime, balance }) => ({ tradeTitle, createTime, balance, status: 1, statusText: '已获得' }))
    return pageOf(flows.filter(isMeant(query)), query)
  },

  'POST /ams/integral/order/service/writeOff/apply': ({ body, user }) => {
    // The card must belong to the user as well as match the code, or the call ends before points
    // are exchanged.
    const account =
      accountCards.find(({ code, userCode }) => code === body.accountCardCode && userCode === user.opCode) ?? fail('收款账户不存在')
    exchangePoints(user.opCode, account)
  },

  'GET /ams/trade/flow/sideline/list': ({ query }): PageOfPayouts => {
    // Compares two booleans: '2' lists the payouts that are no longer waiting, any other status or
    // none lists the waiting ones.
    const found = payouts.filter(({ status }) => (status === payoutStates.waiting) === (query.status !== '2')).filter(isMeant(query))
    const rows = found.map((order) => ({ ...told(order), account: undefined }))
    // The total covers all payouts found, not just the rows of the requested page.
    return { ...pageOf(rows, query), attach: { totalAmount: sumOfAmounts(found.map(({ balance }) => balance)) } }
  },

  'GET /ams/trade/flow/sideline/detail': ({ query }): PayoutOrder => told(orderByNo(query.payOrderNo)),
  'POST /ams/trade/flow/sideline/batch/calculate': ({ body }: Call<{ payOrderNos: string[] }>) =>
    sumOfAmounts(ordersOf(body.payOrderNos).map(({ balance }) => balance)),
  'POST /ams/trade/flow/sideline/check': (call: Call<PayoutDecision & { payOrderNo: string }>) =>
    decide([orderByNo(call.body.payOrderNo)], call),
  'POST /ams/trade/flow/sideline/batch/check': (call: Call<PayoutDecision & { payOrderNos: string[] }>) =>
    decide(ordersOf(call.body.payOrderNos), call),
})
