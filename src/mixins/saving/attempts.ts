import { copy, same } from '@/common/utils/copy'
import { networkType } from '@/device/network'
import { isRefusedLook, outcomeOf, type RequestFailure } from '@/common/utils/requestFailures'
import { ask, createLook, endSilence, lookAt, quietly } from '@/runtime'

/** A tap that sends a change. */
export interface Attempt<Sent = unknown> {
  /** Content of the form at the tap. */
  typed: Sent
  /** Content that is sent: `typed`, merged with the edits of colleagues. */
  sent: Sent
  /** The attempt is pending: from right before its request until its outcome is known. */
  isPending: boolean
  /** Attempts that were pending at the tap, the latest first. */
  earlier: Attempt<Sent>[]
  /**
   * Time at which this form's first pending attempt was sent. Older records can't come from any of the form's attempts. 0: the attempt
   * hasn't been sent yet, or was sent by an earlier form.
   */
  since: number
  /** The attempt corrects the record of an earlier attempt. */
  isCorrection?: true
  /** A further attempt follows, and depends on the outcome of this one. Until then, a look-up can only spare the user a tap. */
  isFollowed?: true
}

export type Pending = Pick<Attempt, 'isPending'>
export type Begun = Pick<Attempt, 'since' | 'isFollowed'>

/** Rejects if the phone has no network. If the network only seems poor, or the phone can't tell, the request is tried. */
export async function needNetwork(): Promise<void> {
  if ((await networkType().catch(() => '')) === 'none') throw { msg: '网络连接不可用！' }
}

/**
 * Thrown in three cases:
 * - A `LookUp` can't tell whether the change was made. The user then decides whether to send again.
 * - A `replace` can't correct the record any more. The user then decides, too.
 * - A `renew` doesn't find the record on the server. The change is then sent.
 */
export const cannotTell = { msg: '' }

/**
 * Failure of a `LookUp` if the list shows the record, but not the field that the attempt has corrected: the correction may have
 * arrived or not. The next attempt then corrects the record once more.
 */
export const mayBeCorrected = { msg: '' }

/**
 * Asks the server, after a lost response, whether an attempt was made.
 * - For a creation, returns the record that is new since the form was opened and agrees with the sent data in every field that the
 *   server returns.
 * - For a deletion or a decision, returns true or the record.
 * - Undefined or false: the server hasn't made the change so far.
 * - Rejects if the server can't be asked or can't tell (`cannotTell`). An empty reply counts as no response.
 */
export type LookUp<Sent, Found> = (sent: Sent, attempt: Attempt<Sent>) => Promise<Found | undefined | false>

export interface Sending<Sent, Answer, Found> {
  call: (sent: Sent) => Promise<Answer>
  /**
   * Finds out whether an attempt without a response arrived. 'askUser': no request can tell. Leave `findOutcome` out if the change may
   * be made twice without harm.
   */
  findOutcome?: 'askUser' | LookUp<Sent, Found>
  /** Corrects the record of the latest attempt that arrived. Without `replace`, each edited version becomes a further record. */
  replace?: (found: Found, sent: Sent, attempt: Attempt<Sent>) => Promise<Answer>
  /** The latest record makes the earlier records void, for instance if a household answers a survey again. */
  latestCounts?: boolean
}

/** Failure if the user declines to send the change again. */
export const notSent: RequestFailure = { __toastHandled: true }

/** Asks the user whether to send the change again. Rejects unless the user agrees. */
export async function agreeToSendAgain(): Promise<void> {
  if ((await ask('上次提交可能已成功，确定再次提交吗？')) !== 'confirm') throw notSent
}

async function replaceIfPossible<Answer>(replace: () => Promise<Answer>, call: () => Promise<Answer>): Promise<Answer> {
  try {
    return await replace()
  } catch (failure) {
    if (failure !== cannotTell) throw failure
    await agreeToSendAgain()
    return call()
  }
}

let underWay = 0
/**
 * Tells whether a change is being sent, perhaps by a page that the user has left. The record of this change may still be missing on a
 * list.
 */
export const isSending = () => underWay > 0

/** Resolves one second after the latest lost response: some servers list a new record only after a moment. */
let listed: Promise<unknown> | undefined

const isSameContent = (one: Attempt, other: Attempt) =>
  [one.typed, one.sent].some((content) => same(content, other.typed) || same(content, other.sent))

async function find<Sent, Found>(lookUp: LookUp<Sent, Found>, attempt: Attempt<Sent>): Promise<Found | undefined> {
  const { seen, failure } = await lookAt(() => lookUp(copy(attempt.sent), attempt), createLook({ needsAnswers: true }))
  if (!seen && failure) throw failure
  return seen || undefined
}

/**
 * Remembers the pending attempts of one form, or of the changes to one record. After a lost response, `findOutcome` asks the server
 * whether the change was made: at once, and again before the next attempt is sent. `lost`: stored contents of an earlier form's
 * pending attempts, the latest first.
 */
export function createAttempts<Sent>(lost: Sent[] = []) {
  let pending = lost.map((sent): Attempt<Sent> => ({ typed: sent, sent, isPending: true, earlier: [], since: 0 }))

  /** The outcome is known: clear all pending attempts. */
  function settle(attempt: Attempt<Sent>): void {
    for (const known of [attempt, ...pending]) known.isPending = false
    pending = []
  }

  /**
   * Asks the server which earlier attempts were made. Returns `done` if one of them had the same content: then nothing is sent.
   * Otherwise, if the server can't tell about an attempt, asks the user whether to send again. `onlyLatest`: only the latest attempt
   * that was made counts. Its record is returned as `other` if it may need a correction.
   */
  async function findEarlier<Found>(attempt: Attempt<Sent>, findOutcome: 'askUser' | LookUp<Sent, Found>, onlyLatest: boolean) {
    const lookFor = findOutcome === 'askUser' ? () => Promise.reject(cannotTell) : findOutcome
    let isClear = true
    let isAsSent = true
    let other: Found | undefined
    if (findOutcome !== 'askUser') await listed
    for (const earlier of attempt.earlier) {
      earlier.isFollowed = true
      const found = await find(lookFor, earlier).catch((failure) => {
        if (failure === mayBeCorrected) isAsSent = false
        else if (failure === cannotTell || isRefusedLook(failure)) isClear = false
        else throw failure
      })
      if (found && isSameContent(earlier, attempt) && ((isClear && isAsSent) || !onlyLatest)) return { done: found }
      if (!found || !onlyLatest) continue
      other = found
      break
    }
    if (!isClear) await agreeToSendAgain()
    return { other }
  }

  return {
    /** Returns the pending attempts, the latest first. */
    pending: (): readonly Attempt<Sent>[] => pending,

    /** Starts an attempt. Call at the tap. */
    begin: (typed: Sent): Attempt<Sent> => ({
      typed,
      sent: typed,
      isPending: false,
      earlier: pending,
      since: pending[0]?.since ?? 0,
    }),

    /** Sends an attempt, unless the server shows that an earlier attempt has already made the change. */
    async send<Answer, Found>(
      attempt: Attempt<Sent>,
      { call, findOutcome, replace, latestCounts = false }: Sending<Sent, Answer, Found>,
    ): Promise<Answer | Found> {
      const { sent, earlier } = attempt
      const onlyLatest = latestCounts || replace !== undefined
      const { done, other } = findOutcome && earlier.length ? await findEarlier(attempt, findOutcome, onlyLatest) : {}
      if (done) {
        settle(attempt)
        return done
      }
      attempt.since ||= Date.now()
      attempt.isPending = true
      underWay++
      if (other && replace) attempt.isCorrection = true
      const send = () =>
        other && replace
          ? replaceIfPossible(
              () => replace(other, sent, attempt),
              () => call(sent),
            )
          : call(sent)
      try {
        endSilence()
        // Sent without toasts: after a lost response the change may still have been made, and the user is told once the outcome is
        // known.
        const answer = await (typeof findOutcome === 'function' ? quietly(send, { showsOverlay: true, isOfChange: true }) : send())
        settle(attempt)
        return answer
      } catch (failure) {
        attempt.isPending = outcomeOf(failure) === 'unknown'
        if (!attempt.isPending) throw failure
        listed = new Promise((resolve) => setTimeout(resolve, 1000))
        // Forgets earlier attempts with the same content, because this attempt stands for them. A correction forgets none: one of them
        // created the record.
        pending = [attempt, ...earlier.filter((known) => attempt.isCorrection || !same(known.sent, sent))]
        const found = typeof findOutcome === 'function' ? await find(findOutcome, attempt).catch(() => undefined) : undefined
        if (!found) throw failure
        settle(attempt)
        return found
      } finally {
        underWay--
      }
    },
  }
}

export type Attempts<Sent> = ReturnType<typeof createAttempts<Sent>>

/**
 * Returns a function that sends a change by other means than `useChange`, with the same care for lost responses. Call once for each
 * form.
 */
export function createSendOnce(lost: unknown[] = []) {
  const attempts = createAttempts<unknown>(lost)
  return <Sent, Answer, Found>(sent: Sent, sending: Sending<Sent, Answer, Found>) =>
    (attempts as Attempts<Sent>).send((attempts as Attempts<Sent>).begin(sent), sending)
}
