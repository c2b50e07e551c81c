import { copy } from '../copy'
import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

/** What one person may change without the others, on the page's form and on the server's record alike. */
interface Part<Fields> {
  /** Left out: both change it. */
  by?: 'me' | 'colleague'
  read: (fields: Fields) => unknown
  change: (fields: Fields, by: 'me' | 'colleague') => void
}

/** `stored`: what the record calls it, where that differs from the form. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever its type is there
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

/** A line in a long text to which a colleague adds, too: his own stays whatever is typed here. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as above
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
  /** Where the server keeps the record, and which it is, whatever its code is called there. */
  records: Row[]
  code: string | number
  parts: Record<string, Part<Row>>
  /** What was entered for one that has been deleted is saved as a new one. */
  outlives?: true
  send: (page: Page) => unknown
}

interface EditPage {
  form: object
}

/** A page that edits a stored record on which a colleague works, too, and which he may delete. */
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
    /** What the user has changed since the last success. */
    let touched = new Set<string>()
    /** Of each part, what form and server had in common some time: whoever goes back to that leaves it to the others. */
    const common = new Map(names.map((name) => [name, new Set<unknown>()]))
    let form: Page['form']
    let taps = 0
    let changes = 0
    let saves = 0
    let latest = 0

    world.server = entry
    world.onChange = () => {
      const save = ++saves
      // As it is sent: it may arrive later.
      const mayChange = [...touched]
      const isBlind = world.unanswered.size > 0
      return () => {
        const before = all()
        // One that was overtaken undoes the later one: the app can know no more of it than of a colleague's work.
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
        // He has gone on, and sent another one.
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
