import type { HouseOwner } from '@/common/api/crm'
import { alike } from '@/common/utils/copy'
import { withoutBlanks } from '@/common/utils/phoneNumber'
import type { HousesOfChange } from '@/features/communities/useHousesOfChange'
import { agrees } from '@/mixins/saving/useLookUp'

/** A person of a household in the form. */
export interface OwnerForm {
  name: string
  roleType: number
  /** Phone numbers as typed, including empty ones. */
  phoneNums: string[]
  headImg: string
  /** Houses that the change applies to. The user chooses them when saving. */
  houses?: HousesOfChange
  /**
   * Set on the data of an earlier attempt once a later attempt has corrected the person. If the user returns to the earlier data, the
   * app then sends it again. It can't look the data up instead, because the household's list doesn't show the person's other houses.
   */
  isCorrected?: true
}

export const roles = [
  { text: '业主', value: 1 },
  { text: '家属', value: 2 },
  { text: '租客', value: 3 },
]

export const newOwner = (): OwnerForm => ({ name: '', roleType: 1, phoneNums: [], headImg: '' })

export const formOf = ({ name, role, phoneNums, headImage }: HouseOwner): OwnerForm => ({
  name,
  roleType: role,
  phoneNums: (phoneNums ?? []).map(({ phoneNum }) => phoneNum),
  headImg: headImage ?? '',
})

export const ownerOf = ({ name, roleType, phoneNums, headImg }: OwnerForm) => ({
  name,
  roleType,
  phoneNums: phoneNums.filter((number) => number.trim()).map(withoutBlanks),
  headImg,
})

/** Tells whether a stored number may be the sent one. Stored numbers may be masked: "138****6027". */
function isSameNumber(stored: string, sent = ''): boolean {
  const digits = Array.from(String(stored))
  return digits.length === sent.length && digits.every((digit, place) => digit === '*' || digit === sent[place])
}

export function isSamePerson(person: HouseOwner, sent: OwnerForm): boolean {
  const { phoneNums, ...stored } = formOf(person)
  const { phoneNums: sentNums, ...own } = ownerOf(sent)
  return agrees(stored, own) && phoneNums.length === sentNums.length && phoneNums.every((num, place) => isSameNumber(num, sentNums[place]))
}

/** Returns the households of earlier attempts that aren't chosen any more. */
export const formerHouses = ({ houses }: OwnerForm, earlier: OwnerForm[]): string[] =>
  [...new Set(earlier.reduce<string[]>((all, form) => all.concat(form.houses!.custCodes), []))].filter(
    (custCode) => !houses!.custCodes.some((chosen) => alike(chosen, custCode)),
  )

/**
 * Returns the message for the first fault of the form, or an empty text. The format of the phone numbers isn't checked, because stored
 * numbers may be masked or foreign. A stored name, such as "程远2", is checked only once the user has changed the name.
 */
export function faultIn({ name, phoneNums }: OwnerForm, storedName?: string): string {
  const isChanged = name !== storedName
  if (isChanged && !name.trim()) return '请输入业户名称'
  if (isChanged && !/^[\p{Script=Han}A-Za-z\s]+$/u.test(name.replace(/·/g, ''))) return '请输入正确的姓名'
  return phoneNums.length > 3 ? '最多输入三个手机号' : ''
}
