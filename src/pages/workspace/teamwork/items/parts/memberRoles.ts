import type { MemberRef, ProjectMember } from '@/common/api/teamworkProjects'
import { keepChosen } from '@/mixins/saving/keepChosen'
import type { ListRule } from '@/mixins/saving/mergeLoaded'

/** A person in one role. A person with two roles has two entries. */
interface RoleEntry extends MemberRef {
  tagValue: string
}

/** Returns the value of a role. The project's details contain roles as records, the picker as values. */
const valueOf = (role: ProjectMember['tagList'][number]) => (typeof role === 'object' ? role.value : role)
const rolesOf = ({ tagList }: ProjectMember) => (tagList ?? []).map(valueOf)

export const entriesOf = (members: ProjectMember[]): RoleEntry[] =>
  members.reduce<RoleEntry[]>(
    (all, member) => [...all, ...rolesOf(member).map((tagValue) => ({ tagValue, phone: member.phone, name: member.name }))],
    [],
  )

/**
 * Returns each person once, with all roles. Members whose roles haven't changed stay the same objects. Members who had no role before
 * stay, too: the picker doesn't show them.
 */
export function membersOf(entries: RoleEntry[], before: ProjectMember[]): ProjectMember[] {
  const members = new Map<string, ProjectMember>()
  for (const { phone, name, tagValue } of entries) {
    const member = members.get(phone) ?? { name, phone, type: 1, tagList: [] }
    member.tagList.push(tagValue)
    members.set(phone, member)
  }
  const unseen = before.filter((member) => !rolesOf(member).length && !members.has(member.phone))
  const chosen = keepChosen([...members.values(), ...unseen], before, (member) => [member.phone, rolesOf(member).sort()])
  return chosen.map((member) => {
    const known = before.find(({ phone }) => phone === member.phone)
    return member === known ? member : { ...member, tagList: keepChosen(member.tagList, known?.tagList, valueOf) }
  })
}

/** Merge rules: several users may choose members and give them roles. */
export const memberRule: ListRule<ProjectMember> = { keyOf: ({ phone }) => phone, fields: { tagList: valueOf }, madeOf: 'tagList' }

/** Returns the member to send. If the user has changed the member's roles, all roles are sent as values. */
export const sentMember = (member: ProjectMember): ProjectMember => (member.type ? { ...member, tagList: rolesOf(member) } : member)
