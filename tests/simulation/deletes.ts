import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

interface Deleting<Page, Row> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** List in which the server keeps the record. */
  records: Row[]
  record: Row
  send: (page: Page) => unknown
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page's setup returns another type
type Listing = any

/** Simulates a page that deletes one of the records that it shows. A colleague may delete the same record. */
export function deletes<Row>({ records, record, send, ...entry }: Deleting<Listing, Row>): () => Play<Listing> {
  const first = [...records]
  return () => {
    records.splice(0, records.length, ...first)
    world.server = entry
    const isThere = () => records.includes(record)
    let isShown = true
    return {
      query: entry.query,
      setup() {
        isShown = isThere()
        const page = entry.setup()
        if (page.list) page.list.value = { restart: async () => true }
        return page
      },
      offers: () => isShown,
      colleague: { 'deletes it': () => void records.splice(records.indexOf(record), Number(isThere())) },
      user: { 'looks at it': () => undefined },
      async tap(page) {
        const isDone = await saysDone(() => send(page))
        if (isDone && isThere()) fault('told as done, and it is still there')
        if (isDone) isShown = false
        return isDone
      },
      end: (_, isDone) => isDone || !isThere() || fault('it can not be deleted any more'),
    }
  }
}
