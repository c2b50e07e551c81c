import { onScopeDispose } from 'vue'

// A browser has six lines for a server: calls that hang for pages which have closed would hold up those of the next ones.

let reader: AbortSignal | undefined

/**
 * Gives what a page or a part of it reads with: the calls that `begin` makes at once end when it closes before their answers.
 * For what changes nothing, and what no other page waits for.
 */
export function useReads(): <Result>(begin: () => Result) => Result {
  // Old web views can't end a call.
  const closing = 'AbortController' in window ? new AbortController() : undefined
  onScopeDispose(() => closing?.abort())
  return (begin) => {
    const before = reader
    reader = closing?.signal
    try {
      return begin()
    } finally {
      reader = before
    }
  }
}

/** Tells the call that is just being made when nobody waits for it any more. */
export const readerOfCall = () => reader
