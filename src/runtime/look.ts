import type { Page } from './page'
import { createEnding } from './reads'

/**
 * Requests that look at the present state of a record, mostly right before a change is sent or after a response was lost. The user
 * waits meanwhile, so a look has a time limit.
 */
export interface Look {
  /**
   * Makes a request that belongs to the look. Rejects if the look ends before the response arrives; a late response changes nothing.
   */
  during<Answer>(call: (ending?: AbortSignal) => Promise<Answer>): Promise<Answer>
  end(): void
  /** Counts an empty response as lost: otherwise the response would read as if the server had no data. */
  needsAnswers?: boolean
  /** The look ends when this page closes. Undefined: the look goes on, whichever page closes. */
  page?: Page
  /**
   * Set if a response was lost, or if the server failed or was too busy. If the look went on without this response, its result may
   * rest on old data.
   */
  failure?: unknown
}

/** Time limit for all requests of a look together. Time in which the user answers a question doesn't count. */
const patienceMs = 15_000

export function createLook({ needsAnswers, page }: Pick<Look, 'needsAnswers' | 'page'> = {}): Look {
  const ending = createEnding()
  let left = patienceMs
  let underWay = 0
  let isOver = false
  let since = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let endCalls!: (reason: Error) => void
  const ended = new Promise<never>((_answer, reject) => (endCalls = reject))
  ended.catch(() => undefined)

  function end() {
    isOver = true
    endCalls(new Error('timeout'))
    ending.abort()
  }

  return {
    end,
    needsAnswers,
    page,
    async during(call) {
      if (isOver) return ended
      if (!underWay++) {
        since = Date.now()
        timer = setTimeout(end, left)
      }
      try {
        return await Promise.race([ended, call(ending.signal)])
      } finally {
        if (!--underWay) {
          clearTimeout(timer)
          left -= Date.now() - since
        }
      }
    },
  }
}
