import type { SavedPerson, SentPerson } from '@/common/api/wjSurvey'
import { textOf } from '@/features/survey/surveySheet'

export const normalizePerson = (person: SentPerson): SavedPerson => ({
  code: textOf(person.code ?? person.userCode ?? person.id ?? person.value),
  name: textOf(person.name ?? person.nick ?? person.userName),
  phone: textOf(person.phone ?? person.mobile ?? person.phoneNum),
})

/** The persons as one text, in pieces between which its lines may break. */
export const personTexts = (persons: SavedPerson[]) =>
  persons.map(({ code, name, phone }, index) => `${name || code}${phone && `（${phone}）`}${index < persons.length - 1 ? '、' : ''}`)

/** Who has no code can't be reminded. */
export const personsOf = (persons: SentPerson[] | null | undefined): SavedPerson[] =>
  (Array.isArray(persons) ? persons : []).map(normalizePerson).filter(({ code }) => code)
