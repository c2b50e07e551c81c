import type { ServiceOrder as ShownOrder } from '@/common/api/orderChannels'
import { applications } from '../../records/market/applications'
import { orderByCode, type ServiceChannel } from '../../records/market/orders'
import { work } from '../../records/market/work'
import { service } from '../../service'
import { date } from '../../time'

/** What a channel offers somebody who serves the order, has applied for it, or looks for work. */
function serviceStatus(opId: number, goodsCode: string, { type, workStartDay, workEndDay }: ServiceChannel, master: boolean): number {
  const mine = <Entry extends { opId: number; goodsCode: string; channels: number[] }>(entries: Entry[]) =>
    entries.filter((entry) => entry.opId === opId && entry.goodsCode === goodsCode && entry.channels.includes(type))
  const applied = mine(applications).filter(({ refused }) => !refused.includes(type))
  const [own] = mine(work)
  if (workEndDay < date(0) || own?.ended) return 6
  if (master) return 5
  if (own || applied.some(({ applyStatus }) => applyStatus === 3)) return workStartDay > date(0) ? 4 : 5
  if (applied.some(({ applyStatus }) => applyStatus === 2)) return 3
  return applied.some(({ applyStatus }) => applyStatus === 1) ? 2 : 1
}

export default service({
  'GET /order/good/service/channel/detail': ({ query, user }): ShownOrder => {
    const order = orderByCode(query.goodsCode)
    const master = query.master === 'true'
    return { ...order, channels: order.channels.map((channel) => ({ ...channel, serviceStatus: serviceStatus(user.opId, order.code, channel, master) })) }
  },
})
