import { getUserInfo } from '@/common/utils/auth'
import { answeredToOther, outcomeOf } from '@/common/utils/requestFailures'
import { type Attempt, type Attempts, cannotTell, createAttempts, isSending } from '@/mixins/saving/attempts'
import { same } from '@/mixins/saving/copy'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { lastingStorage } from '@/runtime'

/** A visit of which this user hasn't heard whether it arrived. */
interface DoubtfulVisit {
  household: string
  visit: unknown
  /** When it went out, in ms. */
  at: number
  /** The codes of those that were there before. Left out where nobody knows. */
  before?: string[]
}

/** By then whoever stands at the door again enters another visit. */
const longest = 24 * 60 * 60_000

interface Visits<Visit, Entry> {
  /** Tells it from those of all other projects, too. */
  household: () => string
  /** What the visit that is being entered comes to. */
  result: () => number
  /** Its visits as the server has them. */
  list: () => Promise<Entry[] | null | undefined>
  codeOf: (entry: Entry) => string
  isVisit: (entry: Entry, visit: Visit) => boolean
}

/**
 * For the form of a visit at the door: what it needs so that none is there twice. Those without an answer outlive form and app:
 * whoever enters the same result there again is asked, where the server shows such a visit by then, or it may still be on its way.
 */
export function useDoorVisits<Visit extends { visitResult: number }, Entry extends object>({
  household,
  result,
  list,
  codeOf,
  isVisit,
}: Visits<Visit, Entry>) {
  const key = `doubtfulVisits:${getUserInfo()?.opId}`
  const read = () => (lastingStorage.get<DoubtfulVisit[]>(key) || []).filter(({ at }) => Date.now() - at < longest)
  const write = (visits: DoubtfulVisit[]) => (visits.length ? lastingStorage.set(key, visits) : lastingStorage.remove(key))
  const isHere = (doubtful: DoubtfulVisit) => doubtful.household === household()
  const isThis = (visit: Visit) => (doubtful: DoubtfulVisit) => isHere(doubtful) && same(doubtful.visit, visit)
  let before: string[] | undefined
  const find = useLookUp(
    async () => {
      const visits = await list()
      before ??= (visits ?? []).map(codeOf)
      return visits
    },
    codeOf,
    isVisit,
  )
  let attempts: Attempts<Visit> | undefined

  return {
    attempts: () =>
      (attempts ??= createAttempts(
        read()
          .filter(isHere)
          .map(({ visit }) => visit as Visit),
      )),

    async find(visit: Visit, attempt: Attempt<Visit>): Promise<Entry | undefined | false> {
      if (attempt.since) return find(visit, attempt)
      // It went out before this form was opened.
      const doubtful = read().find(isThis(visit))
      if (!doubtful || visit.visitResult !== result()) return undefined
      const mayCome = isSending()
      const visits = await list()
      const cameOfIt = (entry: Entry) => !doubtful.before?.includes(codeOf(entry)) && isVisit(entry, visit)
      if (mayCome || visits?.some(cameOfIt)) throw cannotTell
      return undefined
    },

    /** For the `renew` of a save after a ballot: the server has noted a visit along with the ballot, which isn't the one to be saved. */
    async leaveOutOthers(visit: Visit, { earlier }: Attempt<Visit>): Promise<Visit> {
      if (!earlier.length) find.leaveOut((await list()) ?? [])
      return visit
    },

    async send<Answer>(visit: Visit, call: () => Promise<Answer>): Promise<Answer> {
      const isSent = isThis(visit)
      const wasInDoubt = read().some(isSent)
      if (!wasInDoubt) write([{ household: household(), visit, at: Date.now(), before }, ...read()])
      try {
        return await call()
      } catch (failure) {
        const mayBeThere = wasInDoubt || outcomeOf(failure) === 'unknown' || failure === answeredToOther
        if (!mayBeThere) write(read().filter((other) => !isSent(other)))
        throw failure
      }
    },

    /** The user has been told that his visit is there. */
    settle: () => write(read().filter((other) => !isHere(other))),
  }
}
