import { type AccountCard, calculatePayoutBatch, fetchPayoutOrder, type PayoutDecision, type PayoutOrder } from '@/common/api/ams'
import { amountOf } from '@/common/utils/amounts'

/** One payout, or several that are decided together. */
export interface AuditedOrders {
  /** Stands for all of them, with the names of all people who are paid. */
  order: PayoutOrder
  /** Which of them still wait for a decision. */
  waiting: string[]
  /** How many of a batch have been decided meanwhile. */
  left: number
  /** Of those that wait together. */
  points: PayoutOrder['balance']
  account?: AccountCard
}

/** Only then is somebody named who has done it. */
export const isDecided = ({ checkUserName, checkTime }: PayoutOrder) => Boolean(checkUserName || checkTime)

const paid = 3

/** Whether a decision has reached the server; somebody else's is another one. */
function isDecidedAs(order: PayoutOrder, { status, remark, checkImageUrl }: PayoutDecision): boolean {
  const isSame = (Number(order.status) === paid) === (status === 1)
  return isDecided(order) && isSame && (order.remarks ?? '') === remark && (order.checkImageUrl ?? '') === checkImageUrl
}

/** Where all of them are paid out to: it is there to be copied. */
export function sharedAccount(orders: Pick<PayoutOrder, 'account'>[]): AccountCard | undefined {
  const [first, ...others] = orders.map(({ account }) => account ?? undefined)
  return others.every((other) => other?.cardType === first?.cardType && other?.cardNum === first?.cardNum) ? first : undefined
}

const fetchOrders = async (payOrderNos: string[]): Promise<PayoutOrder[]> =>
  (await Promise.all(payOrderNos.map(fetchPayoutOrder))).map(({ data }) => data).filter((order) => !!order)

export interface SentDecision extends PayoutDecision {
  payOrderNos: string[]
}

/** The payouts of a decision, if it has reached the server for every one of them. */
export async function findDecided({ payOrderNos, ...decision }: SentDecision): Promise<PayoutOrder[] | undefined> {
  const decided = (await fetchOrders(payOrderNos)).filter((order) => isDecidedAs(order, decision))
  return decided.length === payOrderNos.length ? decided : undefined
}

/** Names of all people who are paid, each person once. */
export const namesOf = (orders: Pick<PayoutOrder, 'userName' | 'userPhone'>[]): string =>
  [...new Map(orders.map(({ userName, userPhone }) => [`${userName} ${userPhone}`, userName])).values()].join('、')

async function totalOf(payOrderNos: string[]) {
  const { data: points } = await calculatePayoutBatch(payOrderNos)
  if (!points || !amountOf(points)) throw { msg: '未获取到总积分' }
  return points
}

/** Nothing can be decided before all of it is known. What somebody has decided is left out. */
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
