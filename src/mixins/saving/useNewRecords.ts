import { getCurrentScope } from 'vue'
import { beginQuietly, useReads } from '@/runtime'
import { type Begun, cannotTell, isSending } from './attempts'

/**
 * Returns a function that loads the records that are new since the form opened, for the look-up after a lost response.
 *
 * The function rejects with `cannotTell` if the records from before the first attempt are unknown:
 * - The first load has failed.
 * - The first load ended after the attempt was sent: the loaded list may already contain the attempt's record.
 * - An earlier change was still being sent when this form opened: the record of that change may look like a new one.
 */
export function useNewRecords<Entry>(load: () => Promise<Entry[] | null | undefined>, codeOf: (entry: Entry) => string) {
  let before: { codes: string[]; at: number } | undefined
  const wasSending = isSending()
  const look = () => beginQuietly(load, { needsAnswers: true })
  // If a setup calls this function, the load is cancelled when the form closes. A dialog calls the function at a tap, where `useReads`
  // doesn't work.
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
