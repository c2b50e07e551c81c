import { isRefusedLook, outcomeOf, type RequestFailure } from '@/common/utils/requestFailures'
import { useLook } from '@/runtime'
import { type Attempt, cannotTell, needNetwork } from './attempts'
import { copy } from './copy'
import type { Renewal } from './renewal'

const unseen: RequestFailure = { msg: '未能获取最新信息，本次操作未提交，请重试' }
/** The server judges by itself what it doesn't show. */
const holdsBack = (failure: unknown) => Boolean(failure) && failure !== cannotTell && !isRefusedLook(failure)
const reasonOf = (failure: unknown) => (outcomeOf(failure) === 'unknown' || !(failure as RequestFailure).msg ? unseen : failure)

/** Takes the look, in silence and for 15 seconds at most. A form then goes out with what is known, as it does when its page closes. */
export function useRenewed() {
  const look = useLook()
  return async <Sent>(renew: Renewal<Sent>, attempt: Attempt<Sent>): Promise<Sent | false> => {
    // A form goes out as it is rather than emptied. A payment may be of a kind whose services answer nothing: that must not block it.
    const { seen = attempt.typed, failure } = await look(() => renew(copy(attempt.typed), attempt), { needsAnswers: !renew.isNeeded })
    if (holdsBack(failure) && seen !== false && renew.isNeeded) throw reasonOf(failure)
    return seen
  }
}

/** The same look where a question needs it: rejects where the server gave no answer. */
export function useNeededLook() {
  const look = useLook()
  return async (load: () => Promise<unknown>): Promise<void> => {
    await needNetwork()
    const { failure } = await look(load)
    if (holdsBack(failure)) throw reasonOf(failure)
  }
}
