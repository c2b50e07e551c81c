import { collection } from '../../collection'
import { demoPeople } from '../orders/volunteers'
import { applications, grantedIn } from './applications'
import { orders } from './orders'

/** An order that a user serves or has served, with the channels in which the user takes part. */
export interface Work {
  opId: number
  goodsCode: string
  ended: boolean
  channels: number[]
  /** Channels that were taken back. */
  formerChannels?: number[]
  /** Time of the last change. */
  doneTime?: string
}

const workOf = (opId: number, open: number, ended: number): Work[] =>
  Array.from({ length: open + ended }, (_, index) => {
    const order = orders[index + 39]
    const channels = index % 9 === 8 ? [] : order.channels.map(({ type }) => type)
    return { opId, goodsCode: order.code, ended: index >= open, channels }
  })

/** Returns work for a vote with every state of a service, for a survey, and for inspections of every kind. */
const everyKind = (opId: number): Work[] => [
  { opId, goodsCode: 'GO2001', ended: false, channels: [1, 2, 4, 5] },
  { opId, goodsCode: 'GO2002', ended: false, channels: [1] },
  ...orders.filter(({ code }) => code.startsWith('GO30')).map(({ code }) => ({ opId, goodsCode: code, ended: false, channels: [1] })),
]

export const work = collection<Work>(() => {
  const begun = [
    ...everyKind(1001),
    ...everyKind(1003),
    ...demoPeople(),
    ...workOf(1001, 26, 12),
    ...workOf(1003, 26, 12),
    ...workOf(1002, 2, 1),
    ...workOf(1005, 1, 0),
  ]
  const passed = applications.filter(
    ({ applyStatus, opId, goodsCode }) => applyStatus === 3 && !begun.some((row) => row.opId === opId && row.goodsCode === goodsCode),
  )
  return [
    ...begun,
    ...passed.map((application) => ({
      opId: application.opId,
      goodsCode: application.goodsCode,
      ended: false,
      channels: grantedIn(application),
    })),
  ]
})

export const workOn = (opId: number, goodsCode: string) => work.find((row) => row.opId === opId && row.goodsCode === goodsCode)
