import type { SavedPerson, SentPerson } from '@/common/api/wjSurvey'
import { textOf } from '@/features/survey/surveySheet'

export const normalizePerson = (person: SentPerson): SavedPerson => ({
  code: textOf(person.code ?? person.userCode ?? person.id ?? person.value),
  name: textOf(person.name ?? person.nick ?? person.userName),
  phone: textOf(person.phone ?? person.mobile ?? person.phoneNum),
})

/** Who has no code can't be reminded. */
export const personsOf = (persons: SentPerson[] | null | undefined): SavedPerson[] =>
  (Array.isArray(persons) ? persons : []).map(normalizePerson).filter(({ code }) => code)
