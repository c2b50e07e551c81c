import { onScopeDispose } from 'vue'
import { type Page, pageInSetup } from './page'

// A browser has six lines for a server: calls that hang for pages which have closed would hold up those of the next ones.

interface Reader {
  page?: Page
  /** Says when nobody waits for the answer any more. */
  closing?: AbortSignal
}

let reader: Reader | undefined

/**
 * Gives what a page or a part of it reads with: the calls that `begin` makes at once end when it closes before their answers.
 * For what changes nothing, and what no other page waits for.
 */
export function useReads(): <Result>(begin: () => Result) => Result {
  // Old web views can't end a call.
  const closing = 'AbortController' in window ? new AbortController() : undefined
  onScopeDispose(() => closing?.abort())
  const own: Reader = { page: pageInSetup(), closing: closing?.signal }
  return (begin) => {
    const before = reader
    reader = own
    try {
      return begin()
    } finally {
      reader = before
    }
  }
}

/** Tells the call that is just being made when nobody waits for it any more. */
export const readerOfCall = () => reader?.closing
/** The page that the call is made to fill. */
export const pageOfCall = () => reader?.page
