import { now } from '../../time'
import { orderByCode } from '../market/orders'
import { work, workOn } from '../market/work'
import { addWorkload } from '../money/fees'

/** Somebody serves these channels of an order from now on, and none of the others. */
export function setChannels(opId: number, goodsCode: string, channels: number[]): void {
  const row = workOn(opId, goodsCode)
  const before = row?.channels ?? []
  const known = [...before, ...(row?.formerChannels ?? [])]
  const formerChannels = known.filter((type) => !channels.includes(type)).sort()
  const changed = { channels: [...channels].sort(), formerChannels, ended: false, doneTime: now() }
  if (row) Object.assign(row, changed)
  else work.unshift({ opId, goodsCode, ...changed })
  const { superCode } = orderByCode(goodsCode)
  for (const type of channels.filter((channel) => !before.includes(channel))) addWorkload(superCode, type, `OP${opId}`)
}

const servedBy = (opId: number, goodsCode: string) => workOn(opId, goodsCode)?.channels ?? []

/** Somebody serves these channels too. */
export const addChannels = (opId: number, goodsCode: string, channels: number[]) =>
  setChannels(opId, goodsCode, [...new Set([...servedBy(opId, goodsCode), ...channels])])

/** Somebody no longer serves these channels. */
export const takeBackChannels = (opId: number, goodsCode: string, channels: number[]) =>
  setChannels(
    opId,
    goodsCode,
    servedBy(opId, goodsCode).filter((type) => !channels.includes(type)),
  )
