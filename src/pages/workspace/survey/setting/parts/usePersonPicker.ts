import { inject, type InjectionKey } from 'vue'
import { listManageContacts } from '@/common/api/res'
import type { SavedPerson } from '@/common/api/wjSurvey'
import { openPopup, useOnTop, withBusy } from '@/runtime'
import { personsOf } from './persons'

type Tab = 'notices' | 'online'

/** People who are chosen on each tab of the settings. */
export const chosenOnTabs: InjectionKey<Partial<Record<Tab, () => SavedPerson[]>>> = Symbol('chosenOnTabs')

/**
 * Returns a function that lets the user choose people for reminders; its result is undefined if the user cancels. People who are no
 * longer contacts of the organisation stay chosen. If the contacts can't be loaded, the people chosen on any tab are offered.
 */
export function usePersonPicker(tab: Tab, chosenHere: () => SavedPerson[]) {
  const tabs = inject(chosenOnTabs, {})
  tabs[tab] = chosenHere
  const isOnTop = useOnTop()

  return async (before: SavedPerson[]): Promise<SavedPerson[] | undefined> => {
    const contacts = await withBusy('', () => listManageContacts()).then(
      ({ data }) => personsOf(data),
      () => undefined,
    )
    if (!isOnTop()) return undefined
    const known = [...(tabs.notices?.() ?? []), ...(tabs.online?.() ?? [])]
    const offered = contacts ?? known.filter(({ code }, place) => known.findIndex((other) => other.code === code) === place)
    return openPopup(() => import('./choose-persons.vue'), { offered, before }, undefined)
  }
}
