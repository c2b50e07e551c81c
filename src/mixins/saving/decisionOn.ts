import { alike, same } from '@/common/utils/copy'
import { toast } from '@/runtime'
import { type Attempt, cannotTell } from './attempts'
import { needed } from './renewal'
import type { Change } from './useChange'

interface Decided<Sent, State> {
  /** Returns the state of the record that the user sees when deciding. */
  seen: () => State
  /** Loads the present state. May reject with `cannotTell` if the server doesn't show the record: the decision is then sent. */
  now: () => Promise<State>
  isAsWanted: (now: State, sent: Sent) => boolean
  /** Lets the user send another decision even if the record already shows an earlier one, whose response got lost. */
  mayCorrect?: true
  /**
   * Runs if nothing is sent because the record has changed. Can close a dialog that hides the change, or tell the user more about it.
   */
  show?: (now: State) => void
}

export const tellChanged = () => void toast('记录已变更，本次操作未提交')

/**
 * Returns `renew` and `findOutcome` for a decision, or for a switch that the server flips. If a colleague has changed the state that
 * the user saw, the decision isn't sent. If `now` rejects with `cannotTell`, it is sent. It is also sent if the record shows the same
 * decision from this user's earlier attempt, whose response got lost, because the user may have edited the remark since.
 */
export function decisionOn<Sent, State>({ seen, now, isAsWanted, mayCorrect, show }: Decided<Sent, State>) {
  return {
    renew: needed(async <Whole extends Sent>(sent: Whole, { earlier }: Pick<Attempt<Whole>, 'earlier'>): Promise<Whole | false> => {
      const state = await now()
      const isOwn = earlier.some((attempt) => isAsWanted(state, attempt.sent)) && (mayCorrect || isAsWanted(state, sent))
      if (alike(state, seen()) || isOwn) return sent
      if (!isAsWanted(state, sent)) tellChanged()
      show?.(state)
      return false
    }),
    async findOutcome(sent: Sent, { earlier }: Pick<Attempt<Sent>, 'earlier'>): Promise<boolean> {
      const state = await now()
      const isDecided = isAsWanted(state, sent)
      // The record may show an earlier attempt, with the same decision and another remark. It then can't tell whether this attempt
      // arrived.
      if (isDecided && earlier.some((attempt) => !same(attempt.sent, sent) && isAsWanted(state, attempt.sent))) throw cannotTell
      return isDecided
    },
  } satisfies Pick<Change<Sent, unknown, true>, 'renew' | 'findOutcome'>
}
