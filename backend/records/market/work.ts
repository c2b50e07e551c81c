import { collection } from '../../collection'
import { now } from '../../time'
import { demoPeople } from '../orders/volunteers'
import { orders } from './orders'

/** An order that a user serves, with the channels in which he or she takes part. */
export interface Work {
  opId: number
  goodsCode: string
  ended: boolean
  channels: number[]
  /** Those that were taken back. */
  formerChannels?: number[]
  /** Of the last change. */
  doneTime?: string
}

const workOf = (opId: number, open: number, ended: number): Work[] =>
  Array.from({ length: open + ended }, (_, index) => {
    const order = orders[index + 39]!
    const channels = index % 9 === 8 ? [] : order.channels.map(({ type }) => type)
    return { opId, goodsCode: order.code, ended: index >= open, channels }
  })

/** A vote with every state of a service, a survey, and inspections of every kind. */
const everyKind = (opId: number): Work[] => [
  { opId, goodsCode: 'GO2001', ended: false, channels: [1, 2, 4, 5] },
  { opId, goodsCode: 'GO2002', ended: false, channels: [1] },
  ...orders.filter(({ code }) => code.startsWith('GO30')).map(({ code }) => ({ opId, goodsCode: code, ended: false, channels: [1] })),
]

export const work = collection<Work>(() => [
  ...everyKind(1001),
  ...everyKind(1003),
  ...demoPeople(),
  ...workOf(1001, 26, 12),
  ...workOf(1003, 26, 12),
  ...workOf(1002, 2, 1),
  ...workOf(1005, 1, 0),
])

const workOn = (opId: number, goodsCode: string) => work.find((row) => row.opId === opId && row.goodsCode === goodsCode)

/** Somebody serves these channels of an order from now on, and none of the others. */
export function setChannels(opId: number, goodsCode: string, channels: number[]): void {
  const row = workOn(opId, goodsCode)
  const known = [...(row?.channels ?? []), ...(row?.formerChannels ?? [])]
  const formerChannels = known.filter((type) => !channels.includes(type)).sort()
  const changed = { channels: [...channels].sort(), formerChannels, ended: false, doneTime: now() }
  if (row) Object.assign(row, changed)
  else work.unshift({ opId, goodsCode, ...changed })
}

/** Somebody serves these channels too. */
export const addChannels = (opId: number, goodsCode: string, channels: number[]) =>
  setChannels(opId, goodsCode, [...new Set([...(workOn(opId, goodsCode)?.channels ?? []), ...channels])])
