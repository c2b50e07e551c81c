import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'
import { user } from './questions'

interface Creating<Page, Row> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** Where the server keeps what is created, the oldest first or last. */
  records: Row[]
  /** What was typed into one of them; undefined: it was taken back. */
  textOf: (record: Row) => unknown
  /** What else the form asks for. */
  fill?: (page: Page) => unknown
  /** Types the one text by which records are told apart: a name, a title, an amount. */
  type: (page: Page, text: string) => unknown
  send: (page: Page) => unknown
  /** A correction after a lost answer goes out as a further record: the latest one counts. */
  latestCounts?: true
  /** What was sent stands beside what is sent later: it is there twice only with the same text. */
  eachCounts?: true
  /** Each has a name of its own, and the server refuses a second one: a correction goes out as another record. */
  hasNames?: true
  /** A form knows what got no answer in the one before. */
  remembers?: true
  colleague?: Play['colleague']
  /** What a colleague may write into it, once the server has it. */
  shared?: (record: Row) => void
}

/** A page that creates one record, and closes. */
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
    /** What was there, and how often he had agreed to send something again, as he began. */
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
        // Whoever leaves before the answer enters something else next: two of the same content nobody could tell apart.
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
