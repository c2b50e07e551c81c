import { same } from './copy'
import { needed } from './renewal'
import type { Change } from './useChange'

interface Decided<Sent, State> {
  /** The state of the record by which the user decides. */
  seen: () => State
  /** What the server holds by now. */
  now: () => Promise<State>
  isAsWanted: (now: State, sent: Sent) => boolean
  /** Closes what hides the record, where others have changed it: the user sees that first. */
  show?: () => void
}

/**
 * For a decision, and for a switch that the server flips: what a change needs to go by the state of the record at this moment.
 * To be created once for each record that is open, so that it knows its own lost answers from what others have decided.
 */
export function decisionOn<Sent, State>({ seen, now, isAsWanted, show }: Decided<Sent, State>) {
  let mayBeDone = false

  return {
    renew: needed(async <Whole extends Sent>(sent: Whole): Promise<Whole | false> => {
      const state = await now()
      if (same(state, seen()) || (mayBeDone && isAsWanted(state, sent))) return sent
      show?.()
      return false
    }),
    async creates(sent: Sent): Promise<boolean> {
      mayBeDone = true
      return isAsWanted(await now(), sent)
    },
  } satisfies Pick<Change<Sent, unknown, true>, 'renew' | 'creates'>
}
