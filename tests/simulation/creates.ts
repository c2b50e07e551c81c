import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'
import { user } from './questions'

interface Creating<Page, Row> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** List in which the server keeps the created records. With `latestCounts`, the latest record is the last. */
  records: Row[]
  /** Returns the text that was typed into a record; undefined: the record was taken back. */
  textOf: (record: Row) => unknown
  /** Fills in the other fields that the form asks for. */
  fill?: (page: Page) => unknown
  /** Types the one text by which records are told apart: a name, a title, an amount. */
  type: (page: Page, text: string) => unknown
  send: (page: Page) => unknown
  /** A correction after a lost response is sent as a further record, and only the latest record counts. */
  latestCounts?: true
  /** Records with different texts stand side by side. Only two records with the same text count as made twice. */
  eachCounts?: true
  /**
   * Each record has a name of its own, and the server refuses a second record with this name. So a correction is sent as another
   * record.
   */
  hasNames?: true
  /** A newly opened form knows the pending attempts of the previous form. */
  remembers?: true
  colleague?: Play['colleague']
  /** Edits the record as a colleague would, once the server has the record. */
  shared?: (record: Row) => void
}

/** Simulates a page that creates one record, and closes. */
export function creates<Page, Row>({
  records,
  textOf,
  latestCounts,
  eachCounts,
  hasNames,
  remembers,
  shared,
  ...entry
}: Creating<Page, Row>): () => Play<Page> {
  const first = [...records]
  return () => {
    records.splice(0, records.length, ...first)
    world.server = entry
    let underWay = 0
    let texts = ['9011', '9012']
    let text = ''
    let isBlank = true
    /**
     * Texts of the records that were there when the user began. `agreed`: how often the user had agreed by then to send a change
     * again.
     */
    let before: string[] | undefined
    let agreed = 0

    const stored = () => records.map((record) => String(textOf(record))).filter((other) => texts.includes(other))
    function made() {
      const known = [...before!]
      return stored().filter((other) => !known.includes(other) || !known.splice(known.indexOf(other), 1))
    }
    function begin() {
      before = stored()
      agreed = user.sentAgain
    }

    return {
      query: entry.query,
      setup() {
        // A user who leaves before the response enters other content next: two records with the same content couldn't be told apart.
        if (underWay || hasNames) texts = texts.map((other) => String(Number(other) + 10))
        if (underWay || !remembers || !before) begin()
        isBlank = true
        return entry.setup()
      },
      prepare(page) {
        if (!isBlank) return
        isBlank = false
        entry.fill?.(page)
        entry.type(page, (text = texts[0]))
      },
      colleague: shared
        ? { 'writes into it': () => records.filter((record) => texts.includes(String(textOf(record)))).forEach(shared) }
        : entry.colleague,
      user: { 'types something else': (page) => void entry.type(page, (text = texts.find((other) => other !== text)!)) },
      async tap(page) {
        const [typed, known] = [text, texts]
        underWay++
        const isDone = await saysDone(() => entry.send(page))
        underWay--
        if (!isDone) return false
        if (known !== texts) return true
        const there = made()
        if (latestCounts ? there[there.length - 1] !== typed : !there.includes(typed))
          fault(`told as done: ${typed}; the server has ${there.join() || 'nothing'}`)
        const wanted = eachCounts ? new Set(there).size : 1
        const more = latestCounts ? there.filter((other, index) => other === there[index - 1]).length : there.length - wanted
        if (!hasNames && more > user.sentAgain - agreed) fault(`made twice: ${there}`)
        begin()
        return true
      },
      end: (_, isDone) => isDone || fault('no tap saves any more'),
    }
  }
}
