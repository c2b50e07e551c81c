import type { MemberRef } from '@/common/api/teamworkProjects'

/** Up to three names; more of them as "甲等5人". A name that two people share counts once with `distinct`. */
export function namesOf(people: Pick<MemberRef, 'name'>[], { none, distinct }: { none: string; distinct?: boolean }): string {
  const all = people.map(({ name }) => name)
  const names = distinct ? [...new Set(all)] : all
  if (!names.length) return none
  return names.length > 3 ? `${names[0]}等${names.length}人` : names.join('、')
}
