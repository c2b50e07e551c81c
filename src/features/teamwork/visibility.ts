import type { StaffTag, VisibilityReply, VisibilityScope } from '@/common/api/nodeContents'

/**
 * People who may see a record. Contains the whole tags, so that pages can show their names; requests only get the codes
 * (`scopeRequest`).
 */
export type ChosenScope = VisibilityScope<StaffTag>

export const everybody: ChosenScope = { type: 1 }
export const someOfThem = 3

export const scopeOfReply = ({ type, tagList, userList }: VisibilityReply): ChosenScope => ({
  type: type && Number(type),
  tagCodeList: tagList ?? [],
  userList: userList ?? [],
})

/** Returns a scope in the form in which it is sent: with the codes of its tags, and without tags and people if its type needs none. */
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

/** Returns the tags and the people that a scope names, one line each. */
export function scopeLines(scope: ChosenScope | undefined): string[] {
  if (scope?.type !== someOfThem) return []
  const [tags, people] = [names(scope.tagCodeList), names(scope.userList)]
  return [tags && `已选标签：${tags}`, people && `已选人员：${people}`].filter(Boolean)
}

/** Returns the text that offers the user's last choice again; empty if this choice names no tags or people. */
export function lastChoiceText({ type, tagCodeList, userList }: ChosenScope): string {
  const [tags, people] = [names(tagCodeList), names(userList)]
  if (type !== someOfThem || (!tags && !people)) return ''
  return `上次选择${tags && `：${tags}`}${people && `${tags ? '，' : '：'}${people}`}`
}
