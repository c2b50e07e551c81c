import { nextTick } from 'vue'
import { type CallVisitRecord, listCallVisits } from '@/common/api/calls'
import { mayBeOwn } from '@/common/utils/auth'
import { type Attempt, cannotTell } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'

/**
 * Returns a function that loads the visits to an owner. Call in a setup. While the page opens, all callers share one request; later
 * calls load the present visits.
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
 * Finds a call, or its result, on the list of visits after a lost response. Visits have no codes, and a result is written into the
 * visit of its call. So a visit counts as new if its content has changed since the last response.
 */
export function createVisitLookUp<Sent extends object>(listVisits: VisitList, isSame: (visit: CallVisitRecord, sent: Sent) => boolean) {
  const begin = () =>
    useLookUp(
      async () => (await listVisits()).data,
      (visit) => JSON.stringify(visit),
      (visit, sent: Sent) => isSame(visit, sent) && mayBeOwn(visit),
    )
  let lookUp = begin()

  return {
    /**
     * Finds the visit. If none matches, the user is asked: the server writes the texts of the visits itself, so they may differ from
     * the sent ones.
     */
    async find(sent: Sent, attempt: Attempt<Sent>): Promise<CallVisitRecord> {
      const visit = await lookUp(sent, attempt)
      if (!visit) throw cannotTell
      return visit
    },
    answered: () => void (lookUp = begin()),
  }
}
