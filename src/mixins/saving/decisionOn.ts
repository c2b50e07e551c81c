import { toast } from '@/runtime'
import { type Attempt, cannotTell } from './attempts'
import { alike, same } from './copy'
import { needed } from './renewal'
import type { Change } from './useChange'

interface Decided<Sent, State> {
  /** The state of the record by which the user decides. */
  seen: () => State
  /** What the server holds by now. Rejects with `cannotTell` where it doesn't show the record. */
  now: () => Promise<State>
  isAsWanted: (now: State, sent: Sent) => boolean
  /** His own decision may be changed as long as he hasn't seen an answer to it. */
  mayCorrect?: true
  /** Others have changed the record, and the user sees that first: closes what hides it, or says more of it. */
  show?: (now: State) => void
}

export const tellChanged = () => void toast('记录已变更，本次操作未提交')

/**
 * For a decision, and for a switch that the server flips: what a change needs to go by the state of the record at this moment.
 * One that got no answer is his own, also where he has corrected its remark since.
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
      // The record may show the same decision with another remark, which he has corrected since.
      if (isDecided && earlier.some((attempt) => !same(attempt.sent, sent) && isAsWanted(state, attempt.sent))) throw cannotTell
      return isDecided
    },
  } satisfies Pick<Change<Sent, unknown, true>, 'renew' | 'findOutcome'>
}
