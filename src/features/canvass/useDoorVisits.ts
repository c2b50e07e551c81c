import type { VisitRecord } from '@/common/api/pollElectors'
import { getUserInfo, mayBeOwn } from '@/common/utils/auth'
import { alike, same } from '@/common/utils/copy'
import { accountHasChanged, outcomeOf } from '@/common/utils/requestFailures'
import { type Attempt, type Attempts, cannotTell, createAttempts, isSending } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { lastingStorage } from '@/runtime'
import { onHandedIn } from './handInAtTheDoor'

/** Pending visit: this user hasn't been told yet whether the visit arrived. */
interface DoubtfulVisit {
  household: string
  visit: unknown
  /** Time of the request, in ms. */
  at: number
  /** Codes of the visits that the household had before; undefined if they are unknown. */
  before?: string[]
}

/** Time in ms after which a pending visit is forgotten. By then, the same result at the same door means another visit. */
const longest = 24 * 60 * 60_000

interface Visits<Visit, Entry> {
  /** Returns a key of the household that is unique among all projects. */
  household: () => string
  /** Returns the result of the visit that is being entered. */
  result: () => number
  /** Loads the household's visits. */
  list: () => Promise<Entry[] | null | undefined>
  /** Returns whether a listed visit has the content of the sent one. */
  isVisit: (entry: Entry, visit: Visit) => boolean
}

type ListedVisit = Pick<VisitRecord, 'code' | 'visitDate' | 'opName'>

/** Returns a text that identifies a visit of the household. A visit may have no code: time and canvasser then identify it. */
const codeOf = ({ code, visitDate, opName }: ListedVisit) => String(code || `${visitDate} ${opName}`)

/**
 * Keeps the form of a visit at the door from creating a visit twice. Pending visits are remembered even after the form or the app was
 * closed. If the user then enters the same result at the same door, the app loads the household's visits. If these include the
 * pending visit, or if its request may still be on its way, the user is asked before the new visit is sent.
 */
export function useDoorVisits<Visit extends { visitResult: number }, Entry extends ListedVisit>({
  household,
  result,
  list,
  isVisit,
}: Visits<Visit, Entry>) {
  const key = `doubtfulVisits:${getUserInfo()?.opId}`
  const read = () => (lastingStorage.get<DoubtfulVisit[]>(key) || []).filter(({ at }) => Date.now() - at < longest)
  const write = (visits: DoubtfulVisit[]) => (visits.length ? lastingStorage.set(key, visits) : lastingStorage.remove(key))
  const isHere = (doubtful: DoubtfulVisit) => doubtful.household === household()
  const isThis = (visit: Visit) => (doubtful: DoubtfulVisit) => isHere(doubtful) && same(doubtful.visit, visit)
  const isSent = (entry: Entry, visit: Visit) => isVisit(entry, visit) && mayBeOwn(entry)
  let before: string[] | undefined
  let hasLeftOut = false
  /**
   * A listed visit that looks like the sent one may be that of a ballot: the list couldn't be loaded before the visit was sent, or came
   * too early to contain the visit of the ballot, or the user has handed in another ballot since.
   */
  let isBlind = false
  /** Time from which the list contains the visit of the latest ballot. */
  let listedFrom = 0
  const find = useLookUp(
    async () => {
      const visits = await list()
      before ??= (visits ?? []).map(codeOf)
      return visits
    },
    codeOf,
    isSent,
  )
  let attempts: Attempts<Visit> | undefined
  onHandedIn(({ code }) => {
    if (!alike(code, household())) return
    listedFrom = Date.now() + 1000
    if (attempts?.pending().length) isBlind = true
  })

  return {
    attempts: () =>
      (attempts ??= createAttempts(
        read()
          .filter(isHere)
          .map(({ visit }) => visit as Visit),
      )),

    async find(visit: Visit, attempt: Attempt<Visit>): Promise<Entry | undefined | false> {
      if (attempt.since) {
        const found = await find(visit, attempt)
        if (found && isBlind) throw cannotTell
        return found
      }
      // The visit was sent before this form was opened.
      const doubtful = read().find(isThis(visit))
      if (!doubtful || visit.visitResult !== result()) return undefined
      const mayCome = isSending()
      const visits = await list()
      const cameOfIt = (entry: Entry) => !doubtful.before?.includes(codeOf(entry)) && isVisit(entry, visit)
      if (mayCome || visits?.some(cameOfIt)) throw cannotTell
      return undefined
    },

    /**
     * Makes `find` ignore the visits that the server already has, except those that agree with an earlier attempt. Use this as `renew`
     * if the visit is saved after a ballot: the server has noted a visit along with the ballot, and `find` would take it for the one
     * being saved.
     */
    async leaveOutOthers(visit: Visit, { earlier }: Attempt<Visit>): Promise<Visit> {
      // Once the visit has been sent, the list may contain the visit itself, edited by a colleague.
      if ((hasLeftOut || isBlind) && earlier.length) return visit
      isBlind = true
      const isEarly = Date.now() < listedFrom
      const listed = (await list()) ?? []
      find.leaveOut(listed.filter((entry) => !earlier.some(({ sent }) => isSent(entry, sent))))
      isBlind = isEarly
      hasLeftOut = true
      return visit
    },

    async send<Answer>(visit: Visit, call: () => Promise<Answer>): Promise<Answer> {
      const isSent = isThis(visit)
      const wasInDoubt = read().some(isSent)
      if (!wasInDoubt) write([{ household: household(), visit, at: Date.now(), before }, ...read()])
      try {
        return await call()
      } catch (failure) {
        const mayBeThere = wasInDoubt || outcomeOf(failure) === 'unknown' || failure === accountHasChanged
        if (!mayBeThere) write(read().filter((other) => !isSent(other)))
        throw failure
      }
    },

    /** Forgets the pending visits of this household. Call when the user has been told that the visit is saved. */
    settle: () => write(read().filter((other) => !isHere(other))),
  }
}
