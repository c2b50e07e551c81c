import { type AccountCard, calculatePayoutBatch, fetchPayoutOrder, type PayoutDecision, type PayoutOrder } from '@/common/api/ams'
import { amountOf } from '@/common/utils/amounts'
import { isRefused } from '@/features/money/flowColour'

/** A payout, or several payouts that are decided together. */
interface AuditedOrders {
  /** First of the orders, with the names of all people who are paid. */
  order: PayoutOrder
  /** Numbers of the orders that still wait for a decision. */
  waiting: string[]
  /** Number of orders in a batch that have been decided meanwhile. They aren't shown, unless all orders are decided. */
  left: number
  /** Total of the shown orders. */
  points: PayoutOrder['balance']
  account?: AccountCard
}

/** An order is decided once it names an auditor or the time of the check. */
export const isDecided = ({ checkUserName, checkTime }: PayoutOrder) => Boolean(checkUserName || checkTime)

/** Returns "审核" (check) for a refused order, which nobody has paid, otherwise "打款" (payment). */
export const checkWord = ({ status }: PayoutOrder) => (isRefused(status) ? '审核' : '打款')

const paid = 3

/** Tells whether this decision has reached the server: the order is decided, with the same result, remark and picture. */
function isDecidedAs(order: PayoutOrder, { status, remark, checkImageUrl }: PayoutDecision): boolean {
  const isSame = (Number(order.status) === paid) === (status === 1)
  return isDecided(order) && isSame && (order.remarks ?? '') === remark && (order.checkImageUrl ?? '') === checkImageUrl
}

/** Returns the account to which all orders are paid, or undefined if there is no such account. */
export function sharedAccount(orders: Pick<PayoutOrder, 'account'>[]): AccountCard | undefined {
  const [first, ...others] = orders.map(({ account }) => account ?? undefined)
  return others.every((other) => other?.cardType === first?.cardType && other?.cardNum === first?.cardNum) ? first : undefined
}

const fetchOrders = async (payOrderNos: string[]): Promise<PayoutOrder[]> =>
  (await Promise.all(payOrderNos.map(fetchPayoutOrder))).map(({ data }) => data).filter((order) => !!order)

export interface SentDecision extends PayoutDecision {
  payOrderNos: string[]
}

/** Returns the payouts of a decision if the decision has reached the server for all of them. */
export async function findDecided({ payOrderNos, ...decision }: SentDecision): Promise<PayoutOrder[] | undefined> {
  const decided = (await fetchOrders(payOrderNos)).filter((order) => isDecidedAs(order, decision))
  return decided.length === payOrderNos.length ? decided : undefined
}

/** Returns the names of all people who are paid, each person once. */
export const namesOf = (orders: Pick<PayoutOrder, 'userName' | 'userPhone'>[]): string =>
  [...new Map(orders.map(({ userName, userPhone }) => [`${userName} ${userPhone}`, userName])).values()].join('、')

async function totalOf(payOrderNos: string[]) {
  const { data: points } = await calculatePayoutBatch(payOrderNos)
  if (!points || !amountOf(points)) throw { msg: '未获取到总积分' }
  return points
}

/**
 * Loads the orders with their total. Rejects if a batch has no total. Orders that are already decided are left out, unless all orders
 * are decided.
 */
export async function fetchAuditedOrders(payOrderNos: string[], isBatch: boolean): Promise<{ data?: AuditedOrders }> {
  const orders = await fetchOrders(payOrderNos)
  const undecided = orders.filter((order) => !isDecided(order))
  const shown = undecided.length ? undecided : orders
  const [order] = shown
  if (!order) return {}
  const waiting = undecided.map(({ payOrderNo }) => payOrderNo)
  const points = isBatch ? await totalOf(shown.map(({ payOrderNo }) => payOrderNo)) : order.balance
  return {
    data: {
      order: { ...order, userName: namesOf(shown) },
      waiting,
      left: isBatch ? orders.length - waiting.length : 0,
      points,
      account: sharedAccount(shown),
    },
  }
}
