import { listManageContacts } from '@/common/api/res'
import type { SavedPerson } from '@/common/api/wjSurvey'
import { openPopup } from '@/runtime'
import { personsOf } from './persons'

/**
 * Lets the user choose who is reminded; undefined when the choice was left. Who is no contact of the organisation any
 * more stays chosen. Without the contacts, those known from the settings are offered.
 */
export async function choosePersons(chosen: SavedPerson[], known: SavedPerson[]): Promise<SavedPerson[] | undefined> {
  const contacts = await listManageContacts().then(({ data }) => personsOf(data), () => undefined)
  const offered = contacts ?? known.filter(({ code }, place) => known.findIndex((other) => other.code === code) === place)
  return openPopup(() => import('./choose-persons.vue'), { offered, before: chosen }, undefined)
}
