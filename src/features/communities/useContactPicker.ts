import type { ManageContact } from '@/common/api/res'
import { handBack, handOver, navigateTo } from '@/runtime'

/** Codes of the contacts that the picker shows as chosen. */
export const chosenCodes = handOver<string[]>('OnlineSettingPersonSelectCode')
export const chosenContacts = handBack<ManageContact[]>('OnlineSettingPersonSelectList')

/** Returns the contacts as pieces of one text. Its lines may break between the pieces. */
export const contactTexts = (contacts: Pick<ManageContact, 'name' | 'phone'>[]) =>
  contacts.map(({ name, phone }, index) => `${name}${phone ? `（${phone}）` : ''}${index < contacts.length - 1 ? '、' : ''}`)

/**
 * Lets the user choose contact persons of the organisation on a separate page. Returns a function that opens this page with the codes
 * chosen so far; `take` gets the new choice.
 */
export function useContactPicker(take: (contacts: ManageContact[]) => void) {
  chosenContacts.onAnswer(take)

  return (codes: string[]) => {
    chosenCodes.put(codes.length ? codes : undefined)
    chosenContacts.ask()
    return navigateTo('/pages/workspace/vote/setting/modules/selectContactPersonPage')
  }
}
