/*
 * Changes which channels of an order a person serves. `addChannels` and `takeBackChannels` work
 * out the complete new list and hand it to `setChannels`, which updates or creates the work row,
 * reopens it and books workload for newly added channels.
 */
import { now } from '../../time'
import { orderByCode } from '../market/orders'
import { work, workOn } from '../market/work'
import { addWorkload } from '../money/fees'

/** Makes a person serve exactly these channels of an order. */
export function setChannels(opId: number, goodsCode: string, channels: number[]): void {
  const row = workOn(opId, goodsCode)
  const before = row?.channels ?? []
  const known = [...before, ...(row?.formerChannels ?? [])]
  // Dropped channels are remembered, and regained ones leave the list: with [1, 4] served and [5]
  // former, setting [1, 5] leaves [4] and books workload for 5 alone.
  const formerChannels = known.filter((type) => !channels.includes(type)).sort()
  const changed = { channels: [...channels].sort(), formerChannels, ended: false, doneTime: now() }
  if (row) Object.assign(row, changed)
  else work.unshift({ opId, goodsCode, ...changed })
  const { superCode } = orderByCode(goodsCode)
  for (const type of channels.filter((channel) => !before.includes(channel))) addWorkload(superCode, type, `OP${opId}`)
}

const servedBy = (opId: number, goodsCode: string) => workOn(opId, goodsCode)?.channels ?? []

export const addChannels = (opId: number, goodsCode: string, channels: number[]) =>
  setChannels(opId, goodsCode, [...new Set([...servedBy(opId, goodsCode), ...channels])])

export const takeBackChannels = (opId: number, goodsCode: string, channels: number[]) =>
  setChannels(
    opId,
    goodsCode,
    servedBy(opId, goodsCode).filter((type) => !channels.includes(type)),
  )
