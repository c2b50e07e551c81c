import type { AddressRange } from '@/common/api/callAllocation'
import { parseJson } from '@/common/utils/parseJson'
import { getStorage, setStorage } from '@/runtime'

/** Purpose for which the houses are chosen: calls, or the check of calls that were made. */
export type RangeUse = 'call' | 'supervise'
/** Way in which the houses are chosen: from the address tree, or by a search. */
export type RangeKind = 'batch' | 'search'

type RangeType = 'batch' | 'search' | 'superviseBatch' | 'superviseSearch'

/** Choice of houses, as stored by the pages on which the user makes it. */
export interface DispatchHouseRange {
  /** Code of the service order. */
  goodsCode: string
  type: RangeType
  data: AddressRange[] | { id: AddressRange['addrId'] }[]
  /** Address tree with its ticks, for the next time the page opens. */
  treeData?: unknown[]
}

const key = 'CALL_DISPATCH_HOUSE_ADDR_LIST'
const house = 5
const types: Record<RangeUse, Record<RangeKind, RangeType>> = {
  call: { batch: 'batch', search: 'search' },
  supervise: { batch: 'superviseBatch', search: 'superviseSearch' },
}

function storedRanges(): DispatchHouseRange[] {
  const list = parseJson(getStorage<string>(key))
  return Array.isArray(list) ? list : []
}

const store = (ranges: DispatchHouseRange[]) => setStorage(key, JSON.stringify(ranges))

/** Returns the houses to which an allocation of this order is limited, and the ways in which they were chosen. */
export function readHouseRanges(goodsCode: string, use: RangeUse): { addressList: AddressRange[]; kinds: RangeKind[] } {
  const { batch, search } = types[use]
  const addressList: AddressRange[] = []
  const kinds = new Set<RangeKind>()
  for (const range of storedRanges()) {
    if (range.goodsCode !== goodsCode || !range.data?.length) continue
    if (range.type === batch) {
      kinds.add('batch')
      addressList.push(...(range.data as AddressRange[]).map(({ level, addrId }) => ({ level, addrId })))
    } else if (range.type === search) {
      kinds.add('search')
      addressList.push(...(range.data as { id: AddressRange['addrId'] }[]).map(({ id }) => ({ level: house, addrId: id })))
    }
  }
  return { addressList, kinds: [...kinds] }
}

/** Stores a choice of houses in place of an earlier choice of the same kind. */
export function storeHouseRange(
  goodsCode: string,
  use: RangeUse,
  kind: RangeKind,
  range: Pick<DispatchHouseRange, 'data' | 'treeData'>,
): void {
  const type = types[use][kind]
  const ranges = storedRanges()
  const place = ranges.findIndex((stored) => stored.goodsCode === goodsCode && stored.type === type)
  ranges.splice(place < 0 ? ranges.length : place, 1, { goodsCode, type, ...range })
  store(ranges)
}

/** Returns the stored choice, for the page on which the user changes it. */
export const storedHouseRange = (goodsCode: string, use: RangeUse, kind: RangeKind): DispatchHouseRange | undefined =>
  storedRanges().find((range) => range.goodsCode === goodsCode && range.type === types[use][kind])

/** Removes the stored choices of one kind, or of both kinds. */
export function removeHouseRanges(goodsCode: string, use: RangeUse, kind?: RangeKind): void {
  const removed = kind ? [types[use][kind]] : Object.values(types[use])
  const ranges = storedRanges()
  if (ranges.length) store(ranges.filter((range) => range.goodsCode !== goodsCode || !removed.includes(range.type)))
}
