import type { AddressRange, CallShare } from '@/common/api/callAllocation'
import { fail } from '../../service'
import { ownerNames, type Household } from '../communities/households'

/** Returns whether an entry passes a filter with two choices: 0 lets all entries pass, 1 the first kind, 2 the second kind. */
export const fits = (asked: number, isFirst: boolean) => !asked || (asked === 1) === isFirst
export const isAmong = <Value>(asked: Value[], value: Value) => !asked.length || asked.includes(value)

/**
 * Returns whether a household matches a search for a house, an owner or a phone number, and lies in one of the chosen places. If no
 * places are chosen, all places count.
 */
export const isMeant = (household: Household, phones: string, asked: { search: string; addressList: AddressRange[] }) =>
  [household.houseName, ownerNames(household), phones].some((text) => text.includes(asked.search.trim())) &&
  (!asked.addressList.length || asked.addressList.some(({ addrId }) => household.path.includes(Number(addrId))))

/** Gives each person as many entries as were requested. Fails if there are too few entries. */
export function shareOut<Entry>(entries: Entry[], shares: CallShare[], give: (entry: Entry, userCode: string) => void): void {
  const takers = shares.flatMap(({ userCode, num }) => Array<string>(num).fill(userCode))
  if (takers.length > entries.length) fail('分配话务数超过待分配总数')
  takers.forEach((userCode, place) => give(entries[place], userCode))
}
