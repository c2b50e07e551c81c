import { networkType } from '@/device/network'
import { outcomeOf, type RequestFailure } from '@/common/utils/requestFailures'
import { ask, endSilence, lookAt } from '@/runtime'
import { copy, same } from './copy'

/** Rejects where nothing can be sent. A network that merely seems poor, or that the phone knows nothing of, is tried. */
export async function needNetwork(): Promise<void> {
  if ((await networkType().catch(() => '')) === 'none') throw { msg: '网络连接不可用！' }
}

/** A look-up rejects with it where the server's answer tells too little: then the user decides whether to send again. */
export const cannotTell = { msg: '' }

/**
 * Asks the server, after a lost answer, for the record that came of what was sent: new since the form was opened, and the same
 * in every field that the call returns. Undefined: it isn't there. Rejects where the server can't be asked.
 */
export type LookUp<Sent, Found> = (sent: Sent) => Promise<Found | undefined | false>

interface Creation<Sent, Answer, Found> {
  /** What the form held at the tap, where what others have changed has come into `sent` since. */
  typed?: Sent
  call: (sent: Sent) => Promise<Answer>
  /** true: no call of the server can tell. */
  find: true | LookUp<Sent, Found>
  /** Puts what was changed since into the record that came of the earlier try. Without it a second one is sent. */
  replace?: (found: Found, sent: Sent) => Promise<Answer>
}

/** The failure where the user was asked, and sends nothing. */
export const notSent: RequestFailure = { __toastHandled: true }

const mayBeThere = '上次提交可能已成功，确定再次提交吗？'

/**
 * Sends what creates, pays or decides something, once; to be created once for each form. After a lost answer the server is
 * asked whether it has it: at once, and before it is sent again.
 */
export function createSendOnce(/** What was sent without an answer, the latest first. */ unanswered: unknown[] = []) {
  async function find<Sent, Found>(lookUp: LookUp<Sent, Found>, sent: Sent): Promise<Found | undefined> {
    const { seen, failure } = await lookAt(() => lookUp(copy(sent)))
    if (!seen && failure) throw failure
    return seen || undefined
  }

  /** What the server has of the earlier tries: this very content, or another one that may be replaced. */
  async function findEarlier<Sent, Found>(lookUp: LookUp<Sent, Found>, contents: Sent[]) {
    let other: Found | undefined
    for (const earlier of unanswered as Sent[]) {
      const found = await find(lookUp, earlier)
      if (found && contents.some((content) => same(earlier, content))) return { same: found }
      other ??= found
    }
    return { other }
  }

  return async <Sent, Answer, Found>(
    sent: Sent,
    { typed = sent, call, find: lookUp, replace }: Creation<Sent, Answer, Found>,
  ): Promise<Answer | Found> => {
    let other: Found | undefined
    if (unanswered.length) {
      try {
        if (lookUp === true) throw cannotTell
        const earlier = await findEarlier(lookUp, [sent, typed])
        if (earlier.same) {
          unanswered = []
          return earlier.same
        }
        other = earlier.other
      } catch (failure) {
        if (failure !== cannotTell) throw failure
        if ((await ask(mayBeThere)) !== 'confirm') throw notSent
      }
    }
    try {
      endSilence()
      const answer = await (other && replace ? replace(other, sent) : call(sent))
      unanswered = []
      return answer
    } catch (failure) {
      if (outcomeOf(failure) !== 'unknown') throw failure
      unanswered = [copy(sent), ...unanswered.filter((earlier) => !same(earlier, sent))]
      const found = lookUp === true ? undefined : await find(lookUp, sent).catch(() => undefined)
      if (!found) throw failure
      unanswered = []
      return found
    }
  }
}
