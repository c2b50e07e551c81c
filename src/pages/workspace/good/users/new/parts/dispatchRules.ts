import type { DispatchHistoryEntry } from '@/common/api/volunteers'
import { matchesSearch } from '@/common/utils/matchesSearch'

/** Returns the reason why a text can't be searched, or undefined. */
export function validateInput(text: string): string | undefined {
  if (/^\d+$/.test(text)) return text.length === 11 ? undefined : '账号必须是11位'
  const name = text.replace(/·/g, '')
  if (/^\p{Script=Han}+$/u.test(name)) return name.length >= 2 ? undefined : '汉字必须大于等于2个'
  return /\d/.test(text) && /\p{Script=Han}/u.test(text) ? '请规范输入内容' : '输入内容不符合要求'
}

/** Returns the people whose name matches, grouped by service. A search doesn't change the order of the services. */
export const historyGroups = (history: DispatchHistoryEntry[], text: string) =>
  [...new Set(history.map(({ serviceChannel }) => serviceChannel))]
    .map((channel) => history.filter(({ serviceChannel }) => serviceChannel === channel))
    .map((entries) => ({
      title: entries[0].serviceChannelText,
      list: entries.filter(({ dispatchUserName }) => matchesSearch(text, dispatchUserName)),
    }))
    .filter(({ list }) => list.length)
