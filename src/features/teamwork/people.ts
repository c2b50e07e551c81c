import type { StaffMember } from '@/common/api/crm'
import type { StaffTagMember } from '@/common/api/staffTags'
import type { MemberRef } from '@/common/api/teamworkProjects'

/** Returns references to staff. Staff without a phone number are left out: nothing would tell them apart. */
export const refsOfStaff = (staff: StaffMember[]): MemberRef[] =>
  staff.filter(({ tel }) => tel).map(({ tel, staffName }) => ({ phone: tel!, name: staffName }))
export const refsOfMembers = (members: StaffTagMember[]): MemberRef[] => members.map(({ phone, userName }) => ({ phone, name: userName }))

/** Removes repeated people. Of two people with the same phone number, the first stays. */
export const eachOnce = (people: MemberRef[]) =>
  people.filter(({ phone }, place) => people.findIndex((other) => other.phone === phone) === place)

/** Returns up to three names; for more people a text such as "甲等5人". With `distinct`, a name that two people share counts once. */
export function namesOf(people: Pick<MemberRef, 'name'>[], { none, distinct }: { none: string; distinct?: boolean }): string {
  const all = people.map(({ name }) => name)
  const names = distinct ? [...new Set(all)] : all
  if (!names.length) return none
  return names.length > 3 ? `${names[0]}等${names.length}人` : names.join('、')
}
