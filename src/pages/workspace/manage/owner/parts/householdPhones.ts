import type { HouseOwners } from '@/common/api/crm'
import { splitNumbers } from '@/common/utils/phoneNumber'

const mostNumbers = 3
/** A fixed line or a mobile number. */
const numberForm = /^(0\d{2,3}-?\d{7,8}|1[3-9]\d{9})$/

/** How many more numbers the house may get; one held twice counts once. */
export function freePlaces({ owners, phoneNums }: HouseOwners): number {
  const distinct = new Set(phoneNums)
  owners?.forEach((owner) => owner.phoneNums?.forEach(({ phoneNum }) => distinct.add(phoneNum)))
  return mostNumbers - [...distinct].filter(Boolean).length
}

/** What is wrong with the numbers that someone typed; empty when nothing is. */
export function faultInNumbers(text: string, free: number): string {
  if (!text) return '请输入手机号'
  const numbers = splitNumbers(text)
  if (numbers.length > free) return `最多输入${free}个手机号`
  return numbers.length && numbers.every((number) => numberForm.test(number)) ? '' : '请输入正确的手机号'
}
