import type { MemberRef, ProjectMember } from '@/common/api/teamworkProjects'
import { keepChosen } from '@/mixins/saving/keepChosen'
import type { ListRule } from '@/mixins/saving/mergeLoaded'

/** One person in one role. */
export interface RoleEntry extends MemberRef {
  tagValue: string
}

/** The detail of a project gives roles as records, the picker by their values. */
const valueOf = (role: ProjectMember['tagList'][number]) => (typeof role === 'object' ? role.value : role)
const rolesOf = ({ tagList }: ProjectMember) => (tagList ?? []).map(valueOf)

export const entriesOf = (members: ProjectMember[]): RoleEntry[] =>
  members.reduce<RoleEntry[]>(
    (all, member) => [...all, ...rolesOf(member).map((tagValue) => ({ tagValue, phone: member.phone, name: member.name }))],
    [],
  )

/**
 * Each person once, with all their roles. Whoever has the same ones as before stays as he came, as does whoever has none: the
 * picker doesn't show him.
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

/** Several people choose members, and give them roles. */
export const memberRule: ListRule<ProjectMember> = { keyOf: ({ phone }) => phone, fields: { tagList: valueOf }, madeOf: 'tagList' }

/** Whose roles were changed here has them by their values alone. */
export const sentMember = (member: ProjectMember): ProjectMember => (member.type ? { ...member, tagList: rolesOf(member) } : member)
