import { networkType } from '@/device/network'
import { isRefusedLook, outcomeOf, type RequestFailure } from '@/common/utils/requestFailures'
import { ask, createLook, endSilence, lookAt, quietly } from '@/runtime'
import { copy, same } from './copy'

/** One tap that sends something. */
export interface Attempt<Sent = unknown> {
  /** What the form held. */
  typed: Sent
  /** The same with what others had changed by then. */
  sent: Sent
  /** From right before the call until it is answered or refused: nobody knows whether the server has it. */
  isInDoubt: boolean
  /** Those in doubt before it, the latest first. */
  earlier: Attempt<Sent>[]
  /** When the form's first one went out: what was there before came of none. */
  since: number
  /** It went into what came of an earlier one. */
  isCorrection?: true
}

/** What tells whether something still has no answer. */
export type Doubt = Pick<Attempt, 'isInDoubt'>
/** What tells the records before an attempt from those that may have come of it. */
export type Begun = Pick<Attempt, 'since'>

/** Rejects where nothing can be sent. A network that merely seems poor, or that the phone knows nothing of, is tried. */
export async function needNetwork(): Promise<void> {
  if ((await networkType().catch(() => '')) === 'none') throw { msg: '网络连接不可用！' }
}

/**
 * A look-up rejects with it where the server's answer tells too little, and `replace` where what came of an earlier attempt is
 * out of reach by now: then the user decides whether to send again.
 */
export const cannotTell = { msg: '' }

/** The same where the record of an earlier attempt may have been corrected by this one, which it doesn't show: it is corrected again. */
export const mayBeCorrected = { msg: '' }

/**
 * Asks the server, after a lost answer, for what came of an attempt: new since the form was opened, and the same in every field
 * that the call returns. Undefined: it isn't there. Rejects where the server can't be asked; an empty reply is no answer.
 */
export type LookUp<Sent, Found> = (sent: Sent, attempt: Attempt<Sent>) => Promise<Found | undefined | false>

export interface Sending<Sent, Answer, Found> {
  call: (sent: Sent) => Promise<Answer>
  /** Finds out whether an earlier attempt arrived. 'askUser': no request can tell. Left out: the change may be made twice. */
  findOutcome?: 'askUser' | LookUp<Sent, Found>
  /** Puts what was changed since into what came of the latest attempt that arrived. Without it each stands beside the others. */
  replace?: (found: Found, sent: Sent, attempt: Attempt<Sent>) => Promise<Answer>
  /** The latest that arrived makes those before it void, as the answers of one person. */
  latestCounts?: boolean
}

/** The failure where the user was asked, and sends nothing. */
export const notSent: RequestFailure = { __toastHandled: true }

/** Rejects where the user says no, or can't be asked. */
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
/** Something is being sent, perhaps by a page that was left: what comes of it may still be missing on a list. */
export const isSending = () => underWay > 0

const isSameContent = (one: Attempt, other: Attempt) =>
  [one.typed, one.sent].some((content) => same(content, other.typed) || same(content, other.sent))

async function find<Sent, Found>(lookUp: LookUp<Sent, Found>, attempt: Attempt<Sent>): Promise<Found | undefined> {
  const { seen, failure } = await lookAt(() => lookUp(copy(attempt.sent), attempt), createLook({ needsAnswers: true }))
  if (!seen && failure) throw failure
  return seen || undefined
}

/**
 * The one memory of what nobody knows: the attempts of one form, or of one record's changes, whose answers got lost. After such
 * a loss the server is asked whether it has it: at once, and before it is sent again. `lost`: such contents, the latest first,
 * where they were kept longer than a form lives.
 */
export function createAttempts<Sent>(lost: Sent[] = []) {
  let inDoubt = lost.map((sent): Attempt<Sent> => ({ typed: sent, sent, isInDoubt: true, earlier: [], since: 0 }))

  /** The server has answered, or shows what was sent: it holds no other secrets. */
  function settle(attempt: Attempt<Sent>): void {
    for (const known of [attempt, ...inDoubt]) known.isInDoubt = false
    inDoubt = []
  }

  /** What the server has of those before: the same content is done. `onlyLatest`: the latest one decides, and may be replaced. */
  async function findEarlier<Found>(attempt: Attempt<Sent>, findOutcome: 'askUser' | LookUp<Sent, Found>, onlyLatest: boolean) {
    const lookFor = findOutcome === 'askUser' ? () => Promise.reject(cannotTell) : findOutcome
    let isClear = true
    let isAsSent = true
    let other: Found | undefined
    for (const earlier of attempt.earlier) {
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
    /** Of the earlier ones, the latest first. */
    inDoubt: (): readonly Attempt<Sent>[] => inDoubt,

    /** To be called at the tap. */
    begin: (typed: Sent): Attempt<Sent> => ({
      typed,
      sent: typed,
      isInDoubt: false,
      earlier: inDoubt,
      since: inDoubt[0]?.since ?? 0,
    }),

    /** Sends it once. */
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
      attempt.isInDoubt = true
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
        // A lost answer may be none: the user is told once that is known.
        const answer = await (typeof findOutcome === 'function' ? quietly(send, { unseen: false, isOfChange: true }) : send())
        settle(attempt)
        return answer
      } catch (failure) {
        attempt.isInDoubt = outcomeOf(failure) === 'unknown'
        if (!attempt.isInDoubt) throw failure
        // What was corrected came of one of them, whatever it holds by now.
        inDoubt = [attempt, ...earlier.filter((known) => attempt.isCorrection || !same(known.sent, sent))]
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

/** For what is sent by other means than `useChange`; to be created once for each form. */
export function createSendOnce(lost: unknown[] = []) {
  const attempts = createAttempts<unknown>(lost)
  return <Sent, Answer, Found>(sent: Sent, sending: Sending<Sent, Answer, Found>) =>
    (attempts as Attempts<Sent>).send((attempts as Attempts<Sent>).begin(sent), sending)
}
