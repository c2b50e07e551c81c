import { type Play, saysDone } from './histories'
import { fault, type Server, world } from './line'

interface Deciding<Page, State> extends Server {
  setup: () => Page
  query?: Record<string, string>
  /** The record's state on the server. */
  state: { get: () => State; set: (state: State) => void }
  /** The state in which it can be decided on. */
  open: State
  /** What the page shows. */
  shown?: (page: Page) => State | undefined
  /** Two decisions, each with the state that it leads to. */
  decisions: [Decision<Page, State>, Decision<Page, State>]
}
interface Decision<Page, State> {
  to: State
  send: (page: Page) => unknown
}

/** A page that decides on a record; a colleague may do so as well, and open it again. */
export const decides =
  <Page, State>({ state, open, shown, decisions, ...entry }: Deciding<Page, State>): (() => Play<Page>) =>
  () => {
    let wish = decisions[0]
    let isMine = false
    state.set(open)
    world.server = entry
    world.onChange = () => {
      if (state.get() !== open) fault('a decision is sent, though the server could tell that there is one')
      return () => (isMine = true)
    }
    const colleague = (to: State) => () => {
      isMine &&= state.get() === to
      state.set(to)
    }
    return {
      query: entry.query,
      setup: entry.setup,
      // It offers only what can still be done.
      offers: (page) => !shown || shown(page) === open,
      colleague: {
        decides: colleague(decisions[0].to),
        'decides otherwise': colleague(decisions[1].to),
        'opens it again': colleague(open),
      },
      user: { 'changes his mind': () => void (wish = decisions.find((other) => other !== wish)!) },
      async tap(page) {
        const { to, send } = wish
        const isDone = await saysDone(() => send(page))
        if (isDone && isMine && state.get() !== to) fault(`told as done: ${to}; it is ${state.get()}`)
        return isDone
      },
      end: (_, isDone) => isDone !== false || state.get() !== open || fault('nothing can be decided any more'),
    }
  }
