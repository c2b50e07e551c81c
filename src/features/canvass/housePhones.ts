import { splitNumbers } from '@/common/utils/phoneNumber'

export interface HousePhones {
  /** Joined by "/", as are those among them that are known to be wrong. */
  totalPhone?: string | null
  errPhone?: string | null
}

/** The numbers of a house's owners; `flag` is false for a wrong one. */
export function phonesOf({ totalPhone, errPhone }: HousePhones): { phone: string; flag: boolean }[] {
  const wrong = splitNumbers(errPhone ?? '')
  return splitNumbers(totalPhone ?? '').map((phone) => ({ phone, flag: !wrong.includes(phone) }))
}
