import { copy } from '@/common/utils/copy'
import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

/** Part of a record that can be edited alone. `read` and `change` take the form of the page, or the record on the server. */
interface Part<Fields> {
  /** The only person who edits this part. Left out: both people do. */
  by?: 'me' | 'colleague'
  read: (fields: Fields) => unknown
  change: (fields: Fields, by: 'me' | 'colleague') => void
}

/** Returns a part for a text field. `stored`: name of the field in the record, if it differs from the name in the form. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the fields of each record have other types
export function text(field: string, stored = field): Part<any> {
  const nameIn = (fields: object) => (field in fields ? field : stored)
  return {
    read: (fields) => fields[nameIn(fields)],
    change(fields, by) {
      const [one, other] = by === 'me' ? ['A', 'B'] : ['X', 'Y']
      const name = nameIn(fields)
      fields[name] = fields[name] === one ? other : one
    },
  }
}

/** Returns a part for a time. `rest`: text after the year, written as in the form. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the fields of each record have other types
export const time = (field: string, rest: string): Part<any> => ({
  read: (fields) => fields[field],
  change(fields, by) {
    const [one, other] = by === 'me' ? ['2031', '2032'] : ['2033', '2034']
    fields[field] = (fields[field].startsWith(one) ? other : one) + rest
  },
})

/**
 * Returns two parts for a long text: a line of the user and a line of a colleague. An edit of one line leaves the other line as it is.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the fields of each record have other types
export function lines(field: string, stored = field): Record<string, Part<any>> {
  const nameIn = (fields: object) => (field in fields ? field : stored)
  const written = (by: 'me' | 'colleague'): Part<Record<string, string>> => {
    const marks = by === 'me' ? ['A', 'B'] : ['X', 'Y']
    const read = (fields: Record<string, string>) => (fields[nameIn(fields)] ?? '').split('\n').filter((line) => marks.includes(line))
    return {
      by,
      read: (fields) => read(fields).join(),
      change(fields) {
        const [present] = read(fields)
        const other = marks[present === marks[0] ? 1 : 0]
        const all = (fields[nameIn(fields)] ?? '').split('\n')
        fields[nameIn(fields)] = (present ? all.map((line) => (line === present ? other : line)) : [...all, other]).join('\n')
      },
    }
  }
  return { [`a line of ${field}`]: written('me'), [`another line of ${field}`]: written('colleague') }
}

interface Editing<Page, Row> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** List in which the server keeps the record. `code` is the code of the record, whatever the name of its field. */
  records: Row[]
  code: string | number
  parts: Record<string, Part<Row>>
  /** The form of a deleted record is saved as a new record. So the colleague doesn't delete the record here. */
  outlives?: true
  send: (page: Page) => unknown
}

interface EditPage {
  form: object
}

/** Simulates a page that edits a stored record. A colleague edits the record, too, and may delete it. */
export function edits<Page extends EditPage, Row extends object>({
  records,
  code,
  parts,
  outlives,
  ...entry
}: Editing<Page, Row>): () => Play<Page> {
  const first = copy(records)
  const names = Object.keys(parts)
  const read = (name: string, fields: object) => parts[name].read(fields as Row)

  return () => {
    records.splice(0, records.length, ...copy(first))
    const isIt = (record: Row) => Object.values(record).includes(code)
    const find = () => records.find(isIt)
    const all = () => Object.fromEntries(names.map((name) => [name, read(name, find() ?? {})]))
    const author = new Map<string, 'me' | 'colleague'>()
    /** Parts that the user has edited since the page opened, or since the last success. */
    let touched = new Set<string>()
    /**
     * Values of each part that form and server once had in common. If the user goes back to such a value, the colleague's value may
     * stay.
     */
    const common = new Map(names.map((name) => [name, new Set<unknown>()]))
    let form: Page['form']
    let taps = 0
    let changes = 0
    let saves = 0
    let latest = 0

    world.server = entry
    world.onChange = () => {
      const save = ++saves
      // Copied when the change is sent: the change may arrive later.
      const mayChange = [...touched]
      const isBlind = world.unanswered.size > 0
      return () => {
        const before = all()
        // A save that arrives after a later save undoes the later save. The app can't know this, so such a save counts as the
        // colleague's.
        const by = save < latest ? 'colleague' : 'me'
        latest = Math.max(latest, save)
        return () => {
          for (const name of names.filter((part) => all()[part] !== before[part])) {
            if (by === 'colleague' && before[name] === read(name, form)) common.get(name)!.add(before[name])
            if (by === 'me' && !isBlind && author.get(name) !== 'me' && !mayChange.includes(name))
              fault(`nobody here has touched ${name}, and it was saved`)
            author.set(name, by)
          }
        }
      }
    }

    function change(name: string, by: 'me' | 'colleague') {
      const record = find()
      if (record && read(name, record) === read(name, form)) common.get(name)!.add(read(name, form))
      const fields = by === 'me' ? (form as Row) : record
      if (fields) parts[name].change(fields, by)
      if (by === 'me') touched.add(name)
      else author.set(name, by)
    }

    const changedBy = (who: 'me' | 'colleague') => names.filter((name) => (parts[name].by ?? who) === who)

    return {
      query: entry.query,
      setup() {
        touched = new Set()
        const page = entry.setup()
        form = page.form
        return page
      },
      colleague: {
        ...Object.fromEntries(changedBy('colleague').map((name) => [`changes ${name}`, () => change(name, 'colleague')])),
        'deletes it': () => outlives || void records.splice(0, records.length, ...records.filter((record) => !isIt(record))),
      },
      user: Object.fromEntries(
        changedBy('me').map((name) => [
          `changes ${name}`,
          () => {
            changes++
            change(name, 'me')
          },
        ]),
      ),
      async tap(page) {
        const typed = copy(page.form)
        const [tap, own, before] = [++taps, touched, changes]
        const isDone = await saysDone(() => entry.send(page))
        if (isDone && !find()) fault('told as done: there is no such record any more')
        // The user has gone on, and tapped again.
        if (tap !== taps) return isDone
        for (const name of own) {
          const wanted = read(name, typed)
          if (author.get(name) === 'colleague' && common.get(name)!.has(wanted)) continue
          const [now, shown] = [all()[name], read(name, page.form)]
          if (isDone && now !== wanted) fault(`told as done: ${name} ${wanted}; the server has ${now}`)
          if (!isDone && changes === before && shown !== wanted) fault(`${name} was typed as ${wanted} and shows ${shown} after a failure`)
        }
        if (isDone && changes === before) own.clear()
        return isDone
      },
      end({ form }, isDone) {
        const record = find()
        if (!record) return
        if (!isDone) fault('no tap saves any more')
        for (const name of names) if (read(name, record) !== read(name, form)) fault(`at the end ${name} differs`)
      },
    }
  }
}
