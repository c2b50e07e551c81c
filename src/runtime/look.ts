import type { Page } from './page'

/** What is asked of the server right before something is changed there. Whoever waits for the change waits for this, too. */
export interface Look {
  /** Makes one of its calls. It rejects where the look ends before the answer, which then changes nothing. */
  during<Answer>(call: (ending?: AbortSignal) => Promise<Answer>): Promise<Answer>
  end(): void
  /** An empty reply counts as none: it would read as if there were nothing. */
  needsAnswers?: boolean
  /** Whose it is, where it ends with its page. */
  page?: Page
  /** Of a call that got no answer: what is known may be old, also where whoever asked went on without it. */
  failure?: unknown
}

/** For all calls of a look together. Time in which the user is asked something doesn't count. */
const patienceMs = 15_000

export function createLook({ needsAnswers, page }: Pick<Look, 'needsAnswers' | 'page'> = {}): Look {
  // Old web views can't end a call.
  const ending = 'AbortController' in window ? new AbortController() : undefined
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
    ending?.abort()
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
        return await Promise.race([ended, call(ending?.signal)])
      } finally {
        if (!--underWay) {
          clearTimeout(timer)
          left -= Date.now() - since
        }
      }
    },
  }
}
