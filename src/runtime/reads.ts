import { onScopeDispose } from 'vue'
import { type Page, pageInSetup } from './page'

// Requests that are made through `useReads` are cancelled when their page or part closes. A browser opens six connections to a server:
// requests that hang for closed pages would hold up the requests of the next pages.

interface Reader {
  page?: Page
  /** Aborts when the page or part closes. */
  closing?: AbortSignal
}

let reader: Reader | undefined

/**
 * Returns a function for the read requests of a page or part: the requests that `begin` makes at once are cancelled when the page
 * or part closes. Not for requests that change something, or whose response another page needs.
 */
export function useReads(): <Result>(begin: () => Result) => Result {
  // Old web views can't cancel a request.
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

/** Returns the signal that cancels the present request when its page or part closes. */
export const readerOfCall = () => reader?.closing
/** Returns the page for which the present request loads data. */
export const pageOfCall = () => reader?.page
