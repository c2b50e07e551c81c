import { withCallPhonePermission } from '@/common/permission/permissionServices'
import { callNumber } from '@/device/dial'
import { chooseAction, toast } from '@/runtime'

export async function callPhone(phone?: string): Promise<void> {
  if (phone) await withCallPhonePermission(() => callNumber(phone)).catch(() => undefined)
  else void toast('获取号码信息错误')
}

/** Lets the user choose a person, and calls this person. */
export async function callOneOf(people: { label: string; phone?: string }[]): Promise<void> {
  const chosen = people[await chooseAction(people.map(({ label }) => label))]
  if (chosen) await callPhone(chosen.phone)
}

export const callOneNumber = (numbers: string[]) => callOneOf(numbers.map((phone) => ({ label: phone, phone })))
