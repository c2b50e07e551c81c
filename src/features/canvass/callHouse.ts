import { callOneNumber } from '@/common/utils/callOneOf'
import { type HousePhones, phonesOf } from './housePhones'

/** Offers to call the owners of a house, without the numbers known to be wrong. If all numbers are wrong, the sheet is empty. */
export async function callHouse(house: HousePhones): Promise<void> {
  const phones = phonesOf(house)
  if (phones.length) await callOneNumber(phones.filter(({ flag }) => flag).map(({ phone }) => phone))
}
