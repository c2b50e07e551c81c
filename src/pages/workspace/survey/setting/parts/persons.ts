import type { SavedPerson, SentPerson } from '@/common/api/wjSurvey'
import { contactTexts } from '@/features/communities/useContactPicker'
import { textOf } from '@/features/survey/surveySheet'

export const normalizePerson = (person: SentPerson): SavedPerson => ({
  code: textOf(person.code ?? person.userCode ?? person.id ?? person.value),
  name: textOf(person.name ?? person.nick ?? person.userName),
  phone: textOf(person.phone ?? person.mobile ?? person.phoneNum),
})

/** Returns a text for each person. A person without a name is shown by code. */
export const personTexts = (persons: SavedPerson[]) => contactTexts(persons.map(({ code, name, phone }) => ({ name: name || code, phone })))

/** Returns the people of a list. People without a code are left out: they can't receive reminders. */
export const personsOf = (persons: SentPerson[] | null | undefined): SavedPerson[] =>
  (Array.isArray(persons) ? persons : []).map(normalizePerson).filter(({ code }) => code)
