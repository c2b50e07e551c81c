/*
 * Prepares a partner's application: an empty form, a trimmed copy to send, and a check for gaps.
 * `missingIn` doesn't trim, so a name made of blanks counts as missing only in a form that
 * `trimmed` has returned.
 */
import type { SettleInApplication } from '@/common/api/settleIn'
import type { SystemType } from './systems'

export const blankApplication = (applyType?: number): SettleInApplication => ({
  name: '',
  address: '',
  contactName: '',
  contactPhone: '',
  checkCode: '',
  validCode: '',
  applyType,
  evidenceImages: [],
})

/** Returns the form as it is sent, without blanks around the texts. */
export const trimmed = (form: SettleInApplication): SettleInApplication => ({
  ...form,
  name: form.name.trim(),
  address: form.address.trim(),
  contactName: form.contactName.trim(),
  contactPhone: form.contactPhone.trim(),
  validCode: form.validCode.trim(),
})

/** Returns the message for the first missing or incomplete field, or undefined. */
export function missingIn(form: SettleInApplication, type: SystemType): string | undefined {
  if (!form.name) return '请输入名称'
  if (!form.provId || !form.cityId || !form.regionId) return '请选择所在省市区'
  if (!form.districtId || !form.streetId) return '请选择街道社区'
  if (!form.address) return '请输入详细地址'
  if (!form.contactName) return '请输入申请人姓名'
  if (!form.contactPhone) return '请输入联系方式'
  if (!form.checkCode) return '请先获取短信验证码'
  if (!form.validCode) return '请输入短信验证码'
  // Only the length counts: five digits and a blank would pass in an untrimmed form.
  if (form.validCode.length < 6) return '请输入6位完整验证码'
  // `tolva` has no `applyType` in `systems`, so the applicant must choose one; 0 counts as missing
  // too.
  if (!form.applyType) return '请选择申请类型'
  if (type === 'tolva' && !form.evidenceImages.length) return '请上传组织证明材料（盖章）'
}
