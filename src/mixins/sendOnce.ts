import type { RequestFailure } from '@/common/utils/requestFailures'

/** The call may have reached the server all the same; 504 is a gateway that has waited in vain. */
export function gotNoAnswer(failure: unknown): boolean {
  const { __isNetworkError, statusCode } = (failure ?? {}) as RequestFailure
  return __isNetworkError === true || statusCode === 504
}

/**
 * Sends what creates a record. Where an answer got lost, `isThere` tells whether the record was made, at once and before
 * it is sent again. Then there is no answer, and undefined stands for it. `answerGotLost`: it may have been sent before.
 */
export function createSendOnce(answerGotLost = false) {
  return async <Answer>(call: () => Promise<Answer>, isThere: () => Promise<boolean>): Promise<Answer | undefined> => {
    async function wasMade() {
      const made = answerGotLost && (await isThere())
      if (made) answerGotLost = false
      return made
    }

    if (await wasMade()) return undefined
    try {
      const answer = await call()
      answerGotLost = false
      return answer
    } catch (failure) {
      answerGotLost ||= gotNoAnswer(failure)
      if (await wasMade().catch(() => false)) return undefined
      throw failure
    }
  }
}
