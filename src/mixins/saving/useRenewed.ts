import { copy } from '@/common/utils/copy'
import { isRefusedLook, mayWorkLater, type RequestFailure } from '@/common/utils/requestFailures'
import { useLook } from '@/runtime'
import { type Attempt, cannotTell, needNetwork } from './attempts'
import type { Renewal } from './renewal'

const unseen: RequestFailure = { msg: '未能获取最新信息，本次操作未提交，请重试' }
/**
 * Tells whether a failed look stops a change that needs the look. If the server refuses to show the record, the change is sent: the
 * server judges the change itself.
 */
const holdsBack = (failure: unknown) => Boolean(failure) && failure !== cannotTell && !isRefusedLook(failure)
const reasonOf = (failure: unknown) => (mayWorkLater(failure) || !(failure as RequestFailure).msg ? unseen : failure)

/**
 * Returns a function that looks at the present state before a change is sent: silently, and with 15 seconds for all its requests
 * together. Questions to the user take as long as they need. If the 15 seconds are over or the page closes, the look ends. A form is
 * then sent all the same, with the known data. A payment or a decision isn't sent, and the user is told.
 */
export function useRenewed() {
  const look = useLook()
  return async <Sent>(renew: Renewal<Sent>, attempt: Attempt<Sent>): Promise<Sent | false> => {
    // For a form, an empty reply counts as no response, or the merge would empty the form. For a payment, an empty reply counts as a
    // response: a service that always answers without data must not block the payment.
    const { seen = attempt.typed, failure } = await look(() => renew(copy(attempt.typed), attempt), { needsAnswers: !renew.isNeeded })
    if (holdsBack(failure) && seen !== false && renew.isNeeded) throw reasonOf(failure)
    return seen
  }
}

/** Returns a function that loads the present state for a question to the user, and rejects if the server doesn't respond. */
export function useNeededLook() {
  const look = useLook()
  return async (load: () => Promise<unknown>): Promise<void> => {
    await needNetwork()
    const { failure } = await look(load)
    if (holdsBack(failure)) throw reasonOf(failure)
  }
}
