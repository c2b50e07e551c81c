import { outcomeOf } from '@/common/utils/requestFailures'
import { copy, same } from './copy'
import type { Change, useChange } from './useChange'
import type { ListLookUp } from './useLookUp'

interface Creation<Sent, Found, Answer = unknown> {
  /** `true`: no call of the server can tell. */
  creates: true | ListLookUp<Sent, Found>
  replaces?: Change<Sent, Answer, Found>['replaces']
}

interface Try<Sent, Found, Answer> extends Creation<Sent, Found, Answer> {
  about: string
  /** What got no answer. */
  lost: Sent[]
}

type Sending<Sent, Found, Answer> = Omit<Change<Sent, Answer, Found>, keyof Creation<Sent, Found> | 'about' | 'failed'> & { send: Sent }

let lastTry = 0

/**
 * For a form that opens again and again on its page, above the list of what it creates. Who enters the same after a lost answer
 * means that one, as long as the list doesn't show it: it may still be on its way. Anything else is new then, and no correction.
 */
export function createTries<Sent, Found extends object, Answer = unknown>(change: ReturnType<typeof useChange>['change']) {
  /** Of forms that were closed without an answer. */
  let earlier: Try<Sent, Found, Answer>[] = []
  let now: Try<Sent, Found, Answer>

  return {
    /** The form opens. `listed`: what the user sees by then; whoever enters that once more wants another one. */
    begin(creation: Creation<Sent, Found, Answer>, listed: Found[] = []): void {
      for (const { creates } of earlier) if (creates !== true) creates.leaveOut(listed)
      now = { ...creation, about: `try ${++lastTry}`, lost: [] }
    },

    /** Answers whether it was created. */
    async send(options: Sending<Sent, Found, Answer>): Promise<boolean> {
      const isCorrection = now.lost.length > 0
      const sent = copy(options.send)
      const form = now
      const current = (!isCorrection && earlier.find(({ lost }) => lost.some((content) => same(content, sent)))) || now
      const isDone = await change<Sent, Answer, Found>({
        ...options,
        about: current.about,
        creates: current.creates,
        replaces: isCorrection ? current.replaces : undefined,
        failed(failure) {
          if (outcomeOf(failure) !== 'unknown') return
          current.lost.push(sent)
          // The user may have closed the form, and opened it anew.
          if (now === form) now = current
          if (!earlier.includes(current)) earlier.push(current)
        },
      })
      if (isDone) {
        earlier = earlier.filter((other) => other !== current)
        current.lost = []
      }
      return isDone
    },
  }
}
