import type { HouseOwners } from '@/common/api/crm'
import { splitNumbers } from '@/common/utils/phoneNumber'

const mostNumbers = 3
/** Format of a landline or mobile number. */
const numberForm = /^(0\d{2,3}-?\d{7,8}|1[3-9]\d{9})$/

/**
 * Returns how many numbers the house can still take; negative: the house has too many. A number that several people share counts once.
 */
export function freePlaces({ owners, phoneNums }: HouseOwners): number {
  const distinct = new Set(phoneNums)
  owners?.forEach((owner) => owner.phoneNums?.forEach(({ phoneNum }) => distinct.add(phoneNum)))
  return mostNumbers - [...distinct].filter(Boolean).length
}

/** Returns the message for a fault in the typed numbers, or an empty text. */
export function faultInNumbers(text: string, free: number): string {
  if (!text) return '请输入手机号'
  const numbers = splitNumbers(text)
  if (numbers.length > free) return `最多输入${free}个手机号`
  return numbers.length && numbers.every((number) => numberForm.test(number)) ? '' : '请输入正确的手机号'
}
