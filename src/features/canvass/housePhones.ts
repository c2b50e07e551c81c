import { splitNumbers } from '@/common/utils/phoneNumber'

export interface HousePhones {
  /** Phone numbers of the owners, joined by "/". `errPhone` has the wrong ones among them, joined in the same way. */
  totalPhone?: string | null
  errPhone?: string | null
}

/** Returns the phone numbers of a house's owners; `flag` is false for a wrong number. */
export function phonesOf({ totalPhone, errPhone }: HousePhones): { phone: string; flag: boolean }[] {
  const wrong = splitNumbers(errPhone ?? '')
  return splitNumbers(totalPhone ?? '').map((phone) => ({ phone, flag: !wrong.includes(phone) }))
}
