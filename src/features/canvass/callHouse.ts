import { callOneNumber } from '@/common/utils/callOneOf'
import { type HousePhones, phonesOf } from './housePhones'

/** Offers the owners' numbers that aren't wrong. Where all are, the sheet is empty. */
export async function callHouse(house: HousePhones): Promise<void> {
  const phones = phonesOf(house)
  if (phones.length) await callOneNumber(phones.filter(({ flag }) => flag).map(({ phone }) => phone))
}
