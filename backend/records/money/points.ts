import { sumOfAmounts } from '@/common/utils/amounts'
import { collection, remove } from '../../collection'
import { fail } from '../../service'
import { day, now } from '../../time'
import { orders } from '../market/orders'
import { accounts } from '../orders/volunteers'
import type { OwnAccountCard } from './accountCards'
import { fees, feeStates, type Fee } from './fees'
import { payouts, payoutStates, type Payout } from './payouts'

/** Points that a user has gained. The user holds them until they go into a payout. */
interface Gain {
  userCode: string
  tradeTitle: string
  createTime: string
  balance: number
  /** Code of the fee that was paid with these points. */
  feeCode?: string
  /** Number of the payout that contains these points. Missing while the user holds the points, also after a refused payout. */
  payOrderNo?: string
}

/** Points that the demo logins hold. `earlierGains` adds the points that don't come from paid demo fees. */
const held: Partial<Record<string, number>> = { OP1001: 12860, OP1002: 860, OP1005: 420 }

const titleOf = (activityCode: string) => orders.find(({ superCode }) => superCode === activityCode)?.goodsName ?? ''
const gainOf = ({ code: feeCode, userCode, activityCode, amount: balance, payTime: createTime }: Fee): Gain => ({
  userCode,
  tradeTitle: titleOf(activityCode),
  createTime,
  balance,
  feeCode,
})

/** Returns points of earlier projects, which make up the rest of a sum. */
function earlierGains(userCode: string, sum: number): Gain[] {
  const earlier: Gain[] = []
  for (let rest = sum, index = 0; rest > 0; index++) {
    const balance = Math.min(rest, [360, 180, 540, 62.5, 270][index % 5])
    earlier.push({
      userCode,
      tradeTitle: orders[(index * 7) % 47].goodsName,
      createTime: day(-50 - index * 3, `1${index % 8}:3${index % 6}`),
      balance,
    })
    rest = sumOfAmounts([rest, -balance])
  }
  return earlier
}

/** Gains of all users, the newest first. */
export const gains = collection<Gain>(() => {
  const paid = fees.filter(({ status }) => status === feeStates.paid).map(gainOf)
  const exchanged = payouts.map(({ userCode, tradeTitle, balance, createTime, payOrderNo, status }) => ({
    userCode,
    tradeTitle,
    balance,
    createTime: createTime.replace(/ .*/, ' 08:30:00'),
    payOrderNo: status !== payoutStates.refused ? payOrderNo : undefined,
  }))
  const earlier = Object.entries(held).flatMap(([userCode, sum]) =>
    earlierGains(userCode, sumOfAmounts([sum, ...paid.filter((gain) => gain.userCode === userCode).map(({ balance }) => -balance)])),
  )
  return [...paid, ...exchanged, ...earlier].sort((one, other) => other.createTime.localeCompare(one.createTime))
})

const heldBy = (userCode: string) => gains.filter((gain) => gain.userCode === userCode && !gain.payOrderNo)
const sumOf = (entries: { balance: number }[]) => sumOfAmounts(entries.map(({ balance }) => balance))

/** Returns the points that a user can exchange, that wait to be paid out, and that were paid out. */
export function pointsOf(userCode: string) {
  const own = (state: number) => sumOf(payouts.filter((order) => order.userCode === userCode && order.status === state))
  return { all: sumOf(heldBy(userCode)), paying: own(payoutStates.waiting), paid: own(payoutStates.paid) }
}

/** Records a paid fee. */
export const addFee = (fee: Fee) => {
  fees.unshift(fee)
  gains.unshift(gainOf(fee))
}

/** Returns true as long as the points of a fee can be taken back. */
export const isRefundable = ({ code, status }: Fee) =>
  status === feeStates.paid && gains.some(({ feeCode, payOrderNo }) => feeCode === code && !payOrderNo)

export function takeBack(fee: Fee, refund: Pick<Fee, 'refundUserName' | 'refundTime' | 'refundRemark'>): void {
  remove(gains, ({ feeCode }) => feeCode === fee.code)
  Object.assign(fee, { status: feeStates.refunded, ...refund })
}

let lastPayout = 7500

/** Puts all points that a user holds into one payout, which then waits for an auditor. */
export function exchangePoints(userCode: string, account: OwnAccountCard): Payout {
  const own = heldBy(userCode)
  const balance = sumOf(own)
  if (!(balance > 0)) fail('暂无可兑换积分')
  const { name: userName, phone: userPhone } = accounts().find(({ opCode }) => opCode === userCode)!
  const projects = new Set(own.map(({ tradeTitle }) => tradeTitle)).size
  const order: Payout = {
    payOrderNo: `PO${++lastPayout}`,
    userCode,
    userName,
    userPhone,
    balance,
    status: payoutStates.waiting,
    createTime: now(),
    account: { ...account },
    tradeTitle: own[0].tradeTitle + (projects > 1 ? `等${projects}个项目` : ''),
    orgName: '和润物业湖墅片区运营中心',
    submitRemarks: '',
  }
  for (const gain of own) gain.payOrderNo = order.payOrderNo
  payouts.unshift(order)
  return order
}

/** Records an auditor's decision. After a refusal the user holds the points again. A second decision on the same payout fails. */
export function decidePayout(order: Payout, isPaid: boolean, audit: Pick<Payout, 'remarks' | 'checkImageUrl' | 'checkUserName'>): void {
  if (order.status !== payoutStates.waiting) fail('该申请已处理，请刷新后重试')
  Object.assign(order, { status: isPaid ? payoutStates.paid : payoutStates.refused, checkTime: now(), ...audit })
  if (isPaid) return
  for (const gain of gains) if (gain.payOrderNo === order.payOrderNo) delete gain.payOrderNo
}
