import type { StaffMember } from '@/common/api/crm'
import type { StaffTagMember } from '@/common/api/staffTags'
import type { MemberRef } from '@/common/api/teamworkProjects'

/** Who has given no number can't be told from others like that. */
export const refsOfStaff = (staff: StaffMember[]): MemberRef[] =>
  staff.filter(({ tel }) => tel).map(({ tel, staffName }) => ({ phone: tel!, name: staffName }))
export const refsOfMembers = (members: StaffTagMember[]): MemberRef[] => members.map(({ phone, userName }) => ({ phone, name: userName }))

/** Everybody once; of two with one number the first stays. */
export const eachOnce = (people: MemberRef[]) =>
  people.filter(({ phone }, place) => people.findIndex((other) => other.phone === phone) === place)

/** Up to three names; more of them as "甲等5人". A name that two people share counts once with `distinct`. */
export function namesOf(people: Pick<MemberRef, 'name'>[], { none, distinct }: { none: string; distinct?: boolean }): string {
  const all = people.map(({ name }) => name)
  const names = distinct ? [...new Set(all)] : all
  if (!names.length) return none
  return names.length > 3 ? `${names[0]}等${names.length}人` : names.join('、')
}
