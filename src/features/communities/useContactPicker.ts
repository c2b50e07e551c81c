import type { ManageContact } from '@/common/api/res'
import { navigateTo, onShow } from '@/runtime'
import { handOver } from '@/mixins/handOver'

/** The codes that the picker shows as chosen. */
export const chosenCodes = handOver<string[]>('OnlineSettingPersonSelectCode')
/** What the picker hands back. */
export const chosenContacts = handOver<ManageContact[]>('OnlineSettingPersonSelectList')

/** The contacts as one text, in pieces between which its lines may break. */
export const contactTexts = (contacts: Pick<ManageContact, 'name' | 'phone'>[]) =>
  contacts.map(({ name, phone }, index) => `${name}（${phone}）${index < contacts.length - 1 ? '、' : ''}`)

/**
 * Lets the user choose contact persons of the organisation on a page of their own. Gives what opens that page,
 * with the codes chosen so far; `take` gets the new choice.
 */
export function useContactPicker(take: (contacts: ManageContact[]) => void) {
  onShow(() => {
    const contacts = chosenContacts.take()
    if (contacts?.length) take(contacts)
  })

  return (codes: string[]) => {
    chosenContacts.clear()
    if (codes.length) chosenCodes.put(codes)
    else chosenCodes.clear()
    return navigateTo('/pages/workspace/vote/setting/modules/selectContactPersonPage')
  }
}
