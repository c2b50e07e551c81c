import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

interface Deciding<Page, Field extends string, State> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** The stored record, with the field that holds its state. */
  record: Record<Field, State>
  field: Field
  /** State in which the record awaits a decision. */
  open: State
  /** Returns the state that the page shows. */
  shown?: (page: Page) => State | undefined
  /** Decisions, one or two, each with the state to which the decision leads. */
  decisions: [Decision<Page, State>, Decision<Page, State>?]
  /** The server accepts only one decision and refuses the next, so that the page needn't look at the state before. */
  isTakenOnce?: true
}
interface Decision<Page, State> {
  to: State
  send: (page: Page) => unknown
}

/** Simulates a page that decides on a record. A colleague may decide on the record, too, and open it for a decision again. */
export const decides =
  <Page, Field extends string, State>({
    record,
    field,
    open,
    shown,
    decisions,
    isTakenOnce,
    ...entry
  }: Deciding<Page, Field, State>): (() => Play<Page>) =>
  () => {
    const [usual, other = usual] = decisions
    let wish = usual
    record[field] = open
    world.server = entry
    world.onChange = () => {
      if (!isTakenOnce && !world.isSilent && record[field] !== open)
        fault('a decision is sent, though the server could tell that there is one')
      return () => undefined
    }
    const colleague = (to: State) => () => void (record[field] = to)
    return {
      query: entry.query,
      setup: entry.setup,
      // The page offers its buttons only while the decision is open.
      offers: (page) => !shown || shown(page) === open,
      colleague: {
        decides: colleague(usual.to),
        'decides otherwise': colleague(other.to),
        'opens it again': colleague(open),
      },
      user: { 'changes his mind': () => void (wish = wish === usual ? other : usual) },
      async tap(page) {
        const { to, send } = wish
        const isDone = await saysDone(() => send(page))
        if (isDone && record[field] !== to) fault(`told as done: ${to}; it is ${record[field]}`)
        return isDone
      },
      end: (_, isDone) => isDone || record[field] !== open || fault('nothing can be decided any more'),
    }
  }
