import type { CalledHouse, CalledOwnerChange, CallNumber, CallVoterInfo } from '@/common/api/calls'
import { splitNumbers, withoutBlanks } from '@/common/utils/phoneNumber'
import { realNumber } from './realNumber'

/** Corrected data of an owner. Several names or numbers are joined by "/". */
interface OwnerCorrection {
  ownerNames: string
  phoneNums: string
  certCodes: string
  checkReason: string
  /** Codes of the households to change, including the called house. */
  custCodes: string[]
}

export const correctionOf = ({ voterName, phoneNumList, certCode }: CallVoterInfo, { custCode }: CalledHouse): OwnerCorrection => ({
  ownerNames: voterName,
  phoneNums: phoneNumList.map(({ phoneNum }) => phoneNum).join('/'),
  certCodes: certCode ?? '',
  checkReason: '',
  custCodes: [custCode],
})

/** Replaces masked numbers by the real ones. Two masked numbers can look the same, so each entry takes the next matching number. */
function realNumbers(entries: string[], known: CallNumber[]): string[] {
  const left = [...known]
  return entries.map((entry) => {
    const number = withoutBlanks(entry.trim())
    const place = left.findIndex(({ phoneNum }) => withoutBlanks(phoneNum.trim()) === number)
    return place < 0 ? number : (realNumber(left.splice(place, 1)[0]) ?? number)
  })
}

/** Returns the data to send, or the message for the first fault. */
export function ownerChangeFrom(form: OwnerCorrection, { houseId: addrId }: CalledHouse, known: CallNumber[]): CalledOwnerChange | string {
  const names = form.ownerNames.split('/').filter((name) => name.trim())
  const [numbers, certCodes] = [form.phoneNums, form.certCodes].map(splitNumbers)
  if (!form.phoneNums.trim()) return '手机号码不能为空'
  if (!names.length) return '业主姓名不能为空'
  if (!numbers.length) return '手机号码不能为空'
  const phoneNums = realNumbers(numbers, known)
  if (phoneNums.some((number) => number.includes('*'))) return '业主电话信息不正确，无法提交'
  return { custCodes: form.custCodes, addrId, phoneNums, certCodes, checkReason: form.checkReason || null, ownerNames: names }
}
