import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

interface Removing<Page, Row> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** Where the server keeps the record, and which it is. */
  records: Row[]
  isIt: (record: Row) => boolean
  send: (page: Page) => unknown
}

/** A page that deletes a record; a colleague may have done so. */
export function removes<Page, Row>({ records, isIt, ...entry }: Removing<Page, Row>): () => Play<Page> {
  const first = [...records]
  return () => {
    records.splice(0, records.length, ...first)
    world.server = entry
    const isThere = () => records.some(isIt)
    return {
      query: entry.query,
      setup: entry.setup,
      user: { waits: () => undefined },
      colleague: { 'deletes it': () => void records.splice(records.findIndex(isIt), Number(isThere())) },
      async tap(page) {
        const isDone = await saysDone(() => entry.send(page))
        if (isDone && isThere()) fault('told as done: it is still there')
        return isDone
      },
      end: () => isThere() && fault('no tap deletes it any more'),
    }
  }
}
