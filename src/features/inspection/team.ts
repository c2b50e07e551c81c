import { getUserInfo } from '@/common/utils/auth'
import { samePerson } from '@/common/utils/session'
import { ask, type Question } from '@/runtime'
import { hasLocalStore, waitBriefly } from './localStore'

// Waiting records belong to the team: every user of this phone sees and sends them. Each record names its author. If the name is
// missing, the question before a deletion can't warn that the record comes from a colleague.

export const userName = () => getUserInfo()?.name ?? ''

/** Failure of a save during which another user has logged in. The record now waits on this phone. */
const keptOnPhone = { msg: '账号已变更，数据已存至本地' }

/**
 * Sends the record of a form. If another user logs in before the request succeeds, the record is kept here under its author's name.
 */
export async function sendOrKeep<Answer>(send: () => Promise<Answer>, keep: (author: string) => Promise<void>): Promise<Answer> {
  const [stillHere, author] = [samePerson(), userName()]
  try {
    return await send()
  } catch (failure) {
    if (stillHere()) throw failure
    await keep(author)
    throw keptOnPhone
  }
}

/**
 * Asks after a failed save whether to save on this phone from now on. Returns false without a question if the record is already on
 * this phone, or if the local database is missing or still loading.
 */
export const agreesToKeep = async (failure: unknown, question: Question): Promise<boolean> =>
  failure !== keptOnPhone && Boolean(await waitBriefly(hasLocalStore())) && (await ask({ title: '切换提示', ...question })) === 'confirm'

/** Returns the question before a deletion, with the names of the colleagues whose records would be deleted. */
export function questionWithAuthors(authors: (string | undefined)[], question: string): string {
  const others = [...new Set(authors)].filter((author) => author && author !== userName())
  return others.length ? `其中有${others.join('、')}的记录，${question}` : question
}
