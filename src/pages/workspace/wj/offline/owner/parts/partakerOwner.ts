import type { PartakerOwnerChange } from '@/common/api/partakerHouses'
import type { UploadItem } from '@/common/utils/imageTools'
import { changeReasons, filled, isOneNumber, type OwnerChange, type OwnerChangeForm } from '@/features/canvass/ownerChange'

export const reasons = [...changeReasons, '业主身份证号与官方不符']

const isName = (text: string) => /^[\p{Script=Han}A-Za-z\d]+$/u.test(text.replace(/·/g, ''))
const isCertCode = (text: string) => /^(\d{15}|\d{17}[\dXx])$/.test(text)

/**
 * Returns the message for the first fault of the form, or an empty text. If several names or phone numbers are wrong, the message
 * names the last. A stored name, such as "程远（代）", is checked only once the user has changed the name.
 */
export function faultIn({ names, phones }: OwnerChangeForm, certCodes: string[], storedNames: string[] = []): string {
  if (!filled(names).length) return '请输入业主姓名'
  const [wrongName] = filled(names)
    .filter((name) => !isName(name) && !storedNames.includes(name))
    .reverse()
  if (wrongName) return `【${wrongName}】不正确，请输入正确的姓名`
  if (!filled(phones).length) return '请输入手机号码'
  const [wrongPhone] = filled(phones)
    .filter((phone) => !isOneNumber(phone))
    .reverse()
  if (wrongPhone) return `【${wrongPhone}】不正确，请输入正确的手机号码`
  return filled(certCodes).every(isCertCode) ? '' : '请输入正确的身份证号'
}

const canvass = 13

export const partakerOwnerChange = (
  { custCode, totalName: names, totalPhone: phoneNums, buildArea, reason }: OwnerChange,
  more: {
    projectKey: string
    certCodes: string[]
    /** Codes of all households that change. */
    custCodes: string[]
    fileList: UploadItem[]
  },
): PartakerOwnerChange => ({
  custCode,
  buildArea,
  checkReason: reason,
  channel: canvass,
  projectKey: more.projectKey,
  custCodes: more.custCodes,
  fileList: more.fileList,
  ownerInfo: { ownerItem: { names, phoneNums, certCodes: filled(more.certCodes) } },
})

/** Returns the household's fields as they will be once the change is approved. The pages below show these fields at once. */
export function changedFields({ totalName, totalPhone, buildArea }: OwnerChange, certCodes: string[]) {
  const [names, numbers] = [totalName, totalPhone].map((texts) => texts.join('/'))
  return {
    buildArea,
    partakerName: names,
    selfPartakerName: names,
    certCode: filled(certCodes).join('/'),
    phoneNums: totalPhone,
    phoneNum: numbers,
    selfPhoneNum: numbers,
  }
}
