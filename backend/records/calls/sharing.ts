import type { AddressRange, CallShare } from '@/common/api/callAllocation'
import { fail } from '../../service'
import { ownerNames, type Household } from '../communities/households'

/** Compares an entry with a filter of two choices: 0 asks for both, 1 and 2 for one of them. */
export const fits = (asked: number, isFirst: boolean) => !asked || (asked === 1) === isFirst
export const isAmong = <Value>(asked: Value[], value: Value) => !asked.length || asked.includes(value)

/** Compares a household with a search: by name, number or phone, and by a place of any level. */
export const isMeant = (household: Household, phones: string, asked: { search: string; addressList: AddressRange[] }) =>
  [household.houseName, ownerNames(household), phones].some((text) => text.includes(asked.search.trim())) &&
  (!asked.addressList.length || asked.addressList.some(({ addrId }) => household.path.includes(Number(addrId))))

/** Gives each person as many entries as were requested. */
export function shareOut<Entry>(entries: Entry[], shares: CallShare[], give: (entry: Entry, userCode: string) => void): void {
  const takers = shares.flatMap(({ userCode, num }) => Array<string>(num).fill(userCode))
  if (takers.length > entries.length) fail('分配话务数超过待分配总数')
  takers.forEach((userCode, place) => give(entries[place], userCode))
}
