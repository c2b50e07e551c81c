import type { MemberRef, ProjectMember } from '@/common/api/teamworkProjects'

/** One person in one role. */
export interface RoleEntry extends MemberRef {
  tagValue: string
}

/** The detail of a project gives roles as records, the picker by their values. */
export const entriesOf = (members: ProjectMember[]): RoleEntry[] =>
  members.reduce<RoleEntry[]>(
    (all, { phone, name, tagList }) => [
      ...all,
      ...(tagList ?? []).map((tag) => ({ tagValue: typeof tag === 'object' ? tag.value : tag, phone, name })),
    ],
    [],
  )

/** Each person once, with all their roles. */
export function membersOf(entries: RoleEntry[]): ProjectMember[] {
  const members = new Map<string, ProjectMember>()
  for (const { phone, name, tagValue } of entries) {
    const member = members.get(phone) ?? { name, phone, type: 1, tagList: [] }
    member.tagList.push(tagValue)
    members.set(phone, member)
  }
  return [...members.values()]
}
