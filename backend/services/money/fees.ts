/*
 * Compares the work people did on an activity with the fees paid for it, and pays and refunds
 * those fees. `isMeant` picks the workloads and fees a request is about, `termsOf` finds price and
 * unit in the order, and `feesOf` joins them into one row per person. Fees are added and taken
 * back through `addFee` and `takeBack` of the points records, not by changing `fees` here.
 */
import type {
  AmountSettingKey,
  AmountSettingOption,
  FeePayment,
  FeeProposal,
  FeeQuestion,
  FeeRefund,
  FeeRefunded,
  PageOfFees,
  ParttimeFeeItem,
  ParttimeFeeOverview,
  SettleWording,
} from '@/common/api/settle'
import { amountOf, amountText, sumOfAmounts } from '@/common/utils/amounts'
import { orders } from '../../records/market/orders'
import { fees, feeStates, workloads, type Fee, type Workload } from '../../records/money/fees'
import { feeTypes } from '../../records/money/feeTypes'
import { addFee, isRefundable, takeBack } from '../../records/money/points'
import { accounts } from '../../records/orders/volunteers'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Fails for an unknown code, so callers can use the person without a check.
 */
const personOf = (userCode: string) => accounts().find(({ opCode }) => opCode === userCode) ?? fail('用户不存在')

/** Words for the amount of work on a channel, by the unit of its pay. */
const wordings: Partial<Record<string, { label: string; unit: string }>> = {
  天: { label: '服务天数', unit: '天' },
  小时: { label: '服务时长', unit: '小时' },
  次: { label: '服务次数', unit: '次' },
  投票数: { label: '投票数', unit: '票' },
  通话分钟: { label: '通话时长', unit: '分钟' },
  每通录音: { label: '监票通数', unit: '通' },
}

/**
 * Finds the price and the words for a channel of an order. If the order or channel isn't found,
 * the price is 0 and the unit is the hour. A pay unit of 通话分钟 gives 通话时长 and 分钟; one without an
 * entry in `wordings` is used as the unit itself, labelled 服务量.
 */
function termsOf(activityCode: unknown, channel: number) {
  const { amount = 0, settleModeText = '小时' } =
    orders.find(({ superCode }) => superCode === activityCode)?.channels.find(({ type }) => type === channel) ?? {}
  const { label, unit } = wordings[settleModeText] ?? { label: '服务量', unit: settleModeText }
  return { unitPrice: amount, label, unit }
}

/**
 * The values come from queries, where a channel is text, and from bodies, so `isMeant` converts
 * the channel before comparing.
 */
interface Asked {
  activityCode?: unknown
  channel?: unknown
  userCode?: unknown
}

/** Returns a filter for rows of the requested activity, channel and person. A missing channel or person matches all rows. */
const isMeant =
  ({ activityCode, channel, userCode }: Asked) =>
  (row: Workload | Fee) =>
    row.activityCode === activityCode &&
    (!channel || row.channel === Number(channel)) &&
    (userCode === undefined || row.userCode === userCode)

/**
 * Only paid fees count, so a refund lowers the settled amount although the fee stays in the list.
 */
const settled = (asked: Asked) =>
  sumOfAmounts(
    fees
      .filter(isMeant(asked))
      .filter(({ status }) => status === feeStates.paid)
      .map(({ amount }) => amount),
  )

function feesOf(userCode: string, asked: Asked): ParttimeFeeItem {
  // `userCode` follows the spread to replace one from the query.
  const done = workloads.filter(isMeant({ ...asked, userCode }))
  // Without a channel in the request, the words and the price are those of the person's first
  // workload, or of channel 1 if there is none. `Number(undefined)` is `NaN`, which `||` passes
  // over.
  const { label, unit, unitPrice } = termsOf(asked.activityCode, Number(asked.channel) || done[0]?.channel || 1)
  const period = sumOfAmounts(done.map((row) => row.period))
  // Each workload is priced by its own channel, so the sum can differ from period times
  // `unitPrice`: 3 units at 50 and 2 at 80 make 310, not 5 times 50.
  const shouldPay = sumOfAmounts(done.map((row) => row.period * termsOf(row.activityCode, row.channel).unitPrice))
  return {
    userCode,
    name: personOf(userCode).name,
    settleAmount: settled({ ...asked, userCode }),
    servicePeriodText: label,
    servicePeriod: `${period}${unit}`,
    servicePeriodValue: period,
    unitPrice,
    shouldPay,
  }
}

/**
 * Filters for the fee list by requested type. Type 4 uses the same check as the refund, so the
 * list offers what the refund accepts.
 */
const listed: Record<string, (fee: Fee) => boolean> = {
  1: () => true,
  2: ({ status }) => status === feeStates.paid,
  3: ({ status }) => status === feeStates.refunded,
  4: isRefundable,
}

/**
 * Raised before use, so the first new code is FE4001.
 */
let lastFee = 4000

export default service({
  'GET /settle/server/amount/overview': ({ query }): ParttimeFeeOverview => {
    // Fees are included so that someone who was paid without a workload is listed too.
    const userCodes = [...workloads, ...fees].filter(isMeant(query)).map(({ userCode }) => userCode)
    // The set leaves one row per person, in order of first appearance.
    const itemList = [...new Set(userCodes)].map((userCode) => feesOf(userCode, query))
    return {
      totalAmount: sumOfAmounts(itemList.map(({ shouldPay }) => shouldPay)),
      totalPeriod: sumOfAmounts(itemList.map(({ servicePeriodValue }) => servicePeriodValue)),
      periodUnit: termsOf(query.activityCode, Number(query.channel) || 1).unit,
      itemList,
    }
  },

  'GET /settle/server/amount/setting': ({ query }): AmountSettingOption[] => feeTypes[query.key as AmountSettingKey] ?? [],

  'GET /settle/server/setting/get': ({ query }): SettleWording => {
    const { label, unit } = termsOf(query.activityCode, Number(query.channel))
    return { settleModeLabel: label, settleModeMsg: unit }
  },

  'POST /settle/server/amount/workload/calculate': ({ body }: Call<FeeQuestion>): FeeProposal => {
    const { unitPrice } = termsOf(body.activityCode, Number(body.channel))
    // What is left to pay: 500 in total with 320 settled gives 180, and more settled than the
    // total gives 0 instead of a negative amount.
    const amount = Math.max(sumOfAmounts([body.totalAmount, -(amountOf(body.settledAmount) ?? 0)]), 0)
    // The workload is rounded to two decimals: 180 at a price of 70 gives 2.57. Without a price it
    // is 0, which avoids dividing by zero.
    return { amount, workload: unitPrice ? Math.round((amount / unitPrice) * 100) / 100 : 0 }
  },

  'POST /settle/server/amount/paying': ({ body, user }: Call<FeePayment>) => {
    const { userCodes, activityCode, amountType, amountTypeText, serviceDate, remark } = body
    // A missing amount becomes 0, which the check below refuses.
    const amount = amountOf(body.amount) ?? 0
    // Type 9 takes its text from the request, the others from this entry.
    const type = feeTypes.type.find(({ value }) => value === amountType) ?? fail('费用类型不存在')
    // Everyone is looked up before the first fee is added, so one unknown code fails the call with
    // nobody paid.
    const people = userCodes.map(personOf)
    if (!people.length) fail('请选择服务人员')
    if (!(amount > 0)) fail('服务积分必须大于0')
    const channel = Number(body.channel)
    // Each person gets a fee of the full amount; it isn't divided.
    for (const { opCode: userCode } of people) {
      addFee({
        code: `FE${++lastFee}`,
        activityCode,
        channel,
        userCode,
        amount,
        serviceDate,
        remark,
        status: feeStates.paid,
        payTime: now(),
        amountTypeText: type.value === 9 ? amountTypeText : type.text,
        servicePeriod: body.servicePeriod + termsOf(activityCode, channel).unit,
        createUserName: user.name,
        doneUserName: user.name,
      })
    }
  },

  'GET /settle/server/amount/page': ({ query }): PageOfFees => {
    // A missing or unknown type lists all fees.
    const found = fees.filter(isMeant(query)).filter(listed[query.type ?? 1] ?? listed[1])
    const rows = found.map((fee) => ({ ...fee, statusText: fee.status === feeStates.refunded ? '已退款' : '已发放' }))
    // The amount in `attach` is summed over `found`, so it covers all pages and includes refunded
    // fees if the type lets them through.
    return {
      ...pageOf(rows, query),
      attach: { userName: personOf(query.userCode ?? '').name, amount: sumOfAmounts(found.map(({ amount }) => amount)) },
    }
  },

  'POST /settle/server/amount/refund': ({ body, user }: Call<FeeRefund>): FeeRefunded => {
    const chosen = fees.filter(isMeant(body)).filter(({ code }) => body.amountCodes.includes(code))
    // The counts must match, so a single unknown code refuses the whole refund. A code sent twice
    // does so too: it finds one fee but counts as two.
    if (!chosen.length || chosen.length !== body.amountCodes.length) fail('费用记录不存在')
    // All fees are checked before the first is taken back, so a refund happens completely or not
    // at all. The app gets this as an answer with a message instead of an error.
    if (!chosen.every(isRefundable)) return { success: false, msg: '所选积分已兑换或已退回，无法退款' }
    for (const fee of chosen) takeBack(fee, { refundUserName: user.name, refundTime: now(), refundRemark: body.remark })
    return { success: true, totalAmount: amountText(sumOfAmounts(chosen.map(({ amount }) => amount))) }
  },
})
