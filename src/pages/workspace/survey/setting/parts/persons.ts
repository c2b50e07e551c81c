import type { SavedPerson, SentPerson } from '@/common/api/wjSurvey'

const first = (...values: unknown[]) => String(values.find((value) => value !== undefined && value !== null) ?? '')

export const normalizePerson = (person: SentPerson): SavedPerson => ({
  code: first(person.code, person.userCode, person.id, person.value),
  name: first(person.name, person.nick, person.userName),
  phone: first(person.phone, person.mobile, person.phoneNum),
})

/** Who has no code can't be reminded. */
export const personsOf = (persons: SentPerson[] | null | undefined): SavedPerson[] =>
  (Array.isArray(persons) ? persons : []).map(normalizePerson).filter(({ code }) => code)
