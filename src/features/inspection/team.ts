import { getUserInfo } from '@/common/utils/auth'
import { samePerson } from '@/common/utils/session'
import { ask, type Question } from '@/runtime'
import { hasLocalStore, inPassing } from './localStore'

// What waits on this phone is a team's: everybody sees and sends it, and each record tells who has made it.

export const userName = () => getUserInfo()?.name ?? ''

/** The failure where somebody else uses the app before a record was sent: it waits on this phone. */
export const keptHere = { msg: '账号已变更，数据已存至本地' }

/** Sends the record of a form. What its author couldn't finish is kept here under that name. */
export async function keptUnlessSent<Answer>(send: () => Promise<Answer>, keep: (author: string) => Promise<void>): Promise<Answer> {
  const [stillHere, author] = [samePerson(), userName()]
  try {
    return await send()
  } catch (failure) {
    if (stillHere()) throw failure
    await keep(author)
    throw keptHere
  }
}

/** After a save that failed: whether to keep it on this phone from now on. Not asked where it lies here already, or nothing can be kept now. */
export const wantsItKept = async (failure: unknown, question: Question): Promise<boolean> =>
  failure !== keptHere && Boolean(await inPassing(hasLocalStore())) && (await ask({ title: '切换提示', ...question })) === 'confirm'

/** Before records are deleted that others have made, the question names them. */
export function namingOthers(authors: (string | undefined)[], question: string): string {
  const others = [...new Set(authors)].filter((author) => author && author !== userName())
  return others.length ? `其中有${others.join('、')}的记录，${question}` : question
}
