import { getCurrentScope } from 'vue'
import { beginQuietly, useReads } from '@/runtime'
import { type Begun, cannotTell, isSending } from './attempts'

/**
 * For the look-up after a lost answer: gives the records that have come since the page opened. Where it isn't known what was
 * there before the first attempt went out, nobody can tell: what a late look shows may have come of it, and what was on its way
 * from another page may come later.
 */
export function useNewRecords<Entry>(load: () => Promise<Entry[] | null | undefined>, codeOf: (entry: Entry) => string) {
  let before: { codes: string[]; at: number } | undefined
  const wasSending = isSending()
  const look = () => beginQuietly(load, { needsAnswers: true })
  // It ends with the form. That of a dialog begins at a tap, where no setup runs.
  const atFirst = getCurrentScope() ? useReads()(look) : look()
  atFirst.then(
    (records) => {
      if (!wasSending) before = { codes: (records ?? []).map(codeOf), at: Date.now() }
    },
    () => undefined,
  )
  return async ({ since }: Begun): Promise<Entry[]> => {
    if (!before || before.at > since) throw cannotTell
    const { codes } = before
    return ((await load()) ?? []).filter((record) => !codes.includes(codeOf(record)))
  }
}
