import { getCurrentScope } from 'vue'
import { beginQuietly, useReads } from '@/runtime'
import { type Begun, cannotTell, isSending } from './attempts'

/**
 * Returns a function that loads the records that are new since the form opened, for the look-up after a lost response.
 *
 * The records from before the first attempt are unknown if the first load has failed, or has ended only after the attempt was sent:
 * the loaded list may then contain the attempt's record. The next tap then loads the list. If `mayBeSent` is true for a listed record,
 * or if the list can't be loaded, the function rejects with `cannotTell`. Otherwise nothing has arrived, and there are no new records.
 *
 * The function also rejects with `cannotTell` if an earlier change was still being sent when this form opened: the record of that
 * change may look like a new one.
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
      before = { codes: (records ?? []).map(codeOf), at: Date.now() }
    },
    () => undefined,
  )
  return async ({ since, isFollowed }: Begun, mayBeSent: (record: Entry) => boolean = () => true): Promise<Entry[]> => {
    if (wasSending) throw cannotTell
    if (before && before.at <= since) {
      const { codes } = before
      return ((await load()) ?? []).filter((record) => !codes.includes(codeOf(record)))
    }
    // Right after the lost response, the list couldn't show more than that nothing has arrived: the user needn't wait for it.
    if (!isFollowed) throw cannotTell
    const records = await load().catch(() => Promise.reject(cannotTell))
    if (records?.some(mayBeSent)) throw cannotTell
    return []
  }
}
