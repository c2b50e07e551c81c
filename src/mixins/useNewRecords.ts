import { getCurrentScope } from 'vue'
import { beginQuietly, useReads } from '@/runtime'
import { cannotTell } from './sendOnce'

/**
 * For the look-up after a lost answer: gives the records that have come since the page opened. Where it isn't known what was
 * there then, nobody can tell.
 */
export function useNewRecords<Entry>(ask: () => Promise<Entry[]>, codeOf: (entry: Entry) => string): () => Promise<Entry[]> {
  const look = () => beginQuietly(ask)
  // It ends with the form. That of a dialog begins at a tap, where no setup runs.
  const atFirst = (getCurrentScope() ? useReads()(look) : look()).then(
    (records) => records.map(codeOf),
    () => undefined,
  )
  return async () => {
    const before = await atFirst
    if (!before) throw cannotTell
    return (await ask()).filter((record) => !before.includes(codeOf(record)))
  }
}
