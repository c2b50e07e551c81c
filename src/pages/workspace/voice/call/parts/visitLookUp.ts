import { type CallVisitRecord, listCallVisits } from '@/common/api/calls'
import { cannotTell } from '@/mixins/sendOnce'
import { useNewRecords } from '@/mixins/useNewRecords'

/**
 * Tells after a lost answer whether a call, or what came of it, stands among the visits to an owner. They have no codes, and
 * what came of a call is written into its visit: new is what reads otherwise than after the last answer.
 */
export function createVisitLookUp(voterCode: string) {
  const begin = () => useNewRecords(async () => (await listCallVisits(voterCode)).data ?? [], (visit) => JSON.stringify(visit))
  let newVisits = begin()

  return {
    /** The visits are worded by the server: where none agrees, that proves nothing. */
    async find(isSame: (visit: CallVisitRecord) => boolean): Promise<CallVisitRecord> {
      const visit = (await newVisits()).find(isSame)
      if (!visit) throw cannotTell
      return visit
    },
    answered: () => void (newVisits = begin()),
  }
}

export type VisitLookUp = ReturnType<typeof createVisitLookUp>
