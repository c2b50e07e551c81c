import type { StaffTag, VisibilityReply, VisibilityScope } from '@/common/api/nodeContents'

/** As pages hold it: with whole tags, so that their names can be read. */
export type ChosenScope = VisibilityScope<StaffTag>

export const everybody: ChosenScope = { type: 1 }
export const someOfThem = 3

export const scopeOfReply = ({ type, tagList, userList }: VisibilityReply): ChosenScope => ({
  type: type && Number(type),
  tagCodeList: tagList ?? [],
  userList: userList ?? [],
})

/** As requests carry it: tags by their codes, and nobody where the type says it all. */
export const scopeRequest = ({ type, tagCodeList, userList }: ChosenScope): VisibilityScope<string> =>
  type === someOfThem
    ? {
        type,
        tagCodeList: (tagCodeList ?? []).map(({ code }) => code),
        userList: (userList ?? []).map(({ phone, name }) => ({ phone, name })),
      }
    : { type }

export const scopeTexts: Record<number, string> = { 1: '所有人可见', 2: '仅自己可见', 3: '部分可见' }

const names = (named: { name: string }[] | null | undefined) => (named ?? []).map(({ name }) => name).join('、')

/** Whom a scope names, a line each. */
export function scopeLines(scope: ChosenScope | undefined): string[] {
  if (scope?.type !== someOfThem) return []
  const [tags, people] = [names(scope.tagCodeList), names(scope.userList)]
  return [tags && `已选标签：${tags}`, people && `已选人员：${people}`].filter(Boolean)
}

/** What the user chose last, offered again; empty: it names nobody. */
export function lastChoiceText({ type, tagCodeList, userList }: ChosenScope): string {
  const [tags, people] = [names(tagCodeList), names(userList)]
  if (type !== someOfThem || (!tags && !people)) return ''
  return `上次选择${tags && `：${tags}`}${people && `${tags ? '，' : '：'}${people}`}`
}
