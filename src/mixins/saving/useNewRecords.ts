import { getCurrentScope } from 'vue'
import { beginQuietly, useReads } from '@/runtime'
import { type Begun, cannotTell, isSending } from './attempts'

/**
 * Returns a function that loads the records that are new since the page opened, for the look-up after a lost response.
 *
 * The function rejects with `cannotTell` if the records from before the first attempt are unknown. This is so if the first load ended
 * after that attempt, whose record it may already show; or if another page was still sending a change when this page opened, and the
 * record of that change may have come later.
 */
export function useNewRecords<Entry>(load: () => Promise<Entry[] | null | undefined>, codeOf: (entry: Entry) => string) {
  let before: { codes: string[]; at: number } | undefined
  const wasSending = isSending()
  const look = () => beginQuietly(load, { needsAnswers: true })
  // In a setup the load ends with the form. A dialog starts the load at a tap, outside any setup.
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
