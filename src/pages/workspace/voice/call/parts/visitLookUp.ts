import { type CallVisitRecord, listCallVisits } from '@/common/api/calls'
import { cannotTell } from '@/mixins/sendOnce'
import { useLookUp } from '@/mixins/useLookUp'

/**
 * Tells after a lost answer whether a call, or what came of it, stands among the visits to an owner. They have no codes, and
 * what came of a call is written into its visit: new is what reads otherwise than after the last answer.
 */
export function createVisitLookUp<Sent extends object>(voterCode: string, isSame: (visit: CallVisitRecord, sent: Sent) => boolean) {
  const begin = () =>
    useLookUp(
      async () => (await listCallVisits(voterCode)).data ?? [],
      (visit) => JSON.stringify(visit),
      isSame,
    )
  let lookUp = begin()

  return {
    /** The visits are worded by the server: where none agrees, that proves nothing. */
    async find(sent: Sent): Promise<CallVisitRecord> {
      const visit = await lookUp(sent)
      if (!visit) throw cannotTell
      return visit
    },
    answered: () => void (lookUp = begin()),
  }
}
