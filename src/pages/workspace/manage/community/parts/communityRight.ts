import type { CommunityRight, RightContact } from '@/common/api/res'

/** Settings for the property-right verification on the sheet. */
type RightSettings = Omit<CommunityRight, 'communityId'>

export const noSettings = (): RightSettings => ({ openRight: 0, showRight: false, contact: [], inputPhoneNumSwitch: false })

export const readSettings = (right: Partial<CommunityRight>): RightSettings => ({
  openRight: right.openRight === 1 ? 1 : 0,
  showRight: Boolean(right.showRight),
  contact: right.contact ?? [],
  inputPhoneNumSwitch: Boolean(right.inputPhoneNumSwitch),
})

/** Returns the data to save. If the verification is off, the contacts are removed, and `showRight` is off, too. */
export const settingsToSave = (settings: RightSettings): RightSettings =>
  settings.openRight === 1 ? settings : { ...settings, openRight: 0, showRight: false, contact: [] }

export const toRightContact = ({ code, name, phone }: { code: string; name: string; phone: string }): RightContact => ({
  contactCode: code,
  contactName: name,
  contactPhone: phone,
})
