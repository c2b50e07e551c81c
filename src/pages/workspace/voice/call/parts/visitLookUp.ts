import { nextTick } from 'vue'
import { type CallVisitRecord, listCallVisits } from '@/common/api/calls'
import { type Attempt, cannotTell } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'

/**
 * In a setup: gives the visits to an owner. The page and its look-ups ask for them as it opens, and share one answer; whoever
 * asks later gets them as they stand then.
 */
export function useVisitList(voterCode: string) {
  const list = () => listCallVisits(voterCode)
  let atFirst: ReturnType<typeof list> | undefined
  let isOpening = true
  void nextTick(() => (isOpening = false))
  return () => (isOpening ? (atFirst ??= list()) : list())
}
export type VisitList = ReturnType<typeof useVisitList>

/**
 * Tells after a lost answer whether a call, or what came of it, stands among the visits to an owner. They have no codes, and
 * what came of a call is written into its visit: new is what reads otherwise than after the last answer.
 */
export function createVisitLookUp<Sent extends object>(listVisits: VisitList, isSame: (visit: CallVisitRecord, sent: Sent) => boolean) {
  const begin = () =>
    useLookUp(
      async () => (await listVisits()).data,
      (visit) => JSON.stringify(visit),
      isSame,
    )
  let lookUp = begin()

  return {
    /** The visits are worded by the server: where none agrees, that proves nothing. */
    async find(sent: Sent, attempt: Attempt<Sent>): Promise<CallVisitRecord> {
      const visit = await lookUp(sent, attempt)
      if (!visit) throw cannotTell
      return visit
    },
    answered: () => void (lookUp = begin()),
  }
}
