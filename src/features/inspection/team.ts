import { getUserInfo } from '@/common/utils/auth'

// What waits on this phone is a team's: everybody sees and sends it, and each record tells who has made it.

export const userName = () => getUserInfo()?.name ?? ''

/** The answer where somebody else uses the app before a record was sent: it waits on this phone. */
export const keptHere = { msg: '账号已变更，数据已存至本地' }

/** Before records are deleted that others have made, the question names them. */
export function namingOthers(authors: (string | undefined)[], question: string): string {
  const others = [...new Set(authors)].filter((author) => author && author !== userName())
  return others.length ? `其中有${others.join('、')}的记录，${question}` : question
}
