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

const readsOf =
  (own: Reader) =>
  <Result>(begin: () => Result): Result => {
    const before = reader
    reader = own
    try {
      return begin()
    } finally {
      reader = before
    }
  }

/**
 * Creates an `AbortController`. Old web views can't cancel a request: there only the signal's `aborted` changes. But each load has a
 * signal, by which a phone package tells loads from changes.
 */
export function createEnding(): Pick<AbortController, 'signal' | 'abort'> {
  if ('AbortController' in window) return new AbortController()
  const signal = { aborted: false, addEventListener: () => undefined, removeEventListener: () => undefined }
  return { signal: signal as unknown as AbortSignal, abort: () => void (signal.aborted = true) }
}

/**
 * Returns a function for the read requests of a page or part: the requests that `begin` makes at once are cancelled when the page
 * or part closes. Not for requests that change something, or whose response another page needs.
 */
export function useReads(): <Result>(begin: () => Result) => Result {
  const closing = createEnding()
  onScopeDispose(() => closing.abort())
  return readsOf({ page: pageInSetup(), closing: closing.signal })
}

/**
 * Returns a function like that of `useReads`, and `cancel`, which cancels its requests earlier. Call where the first request begins:
 * the further requests then belong to the same page or part.
 */
export function cancellableReads() {
  const ending = createEnding()
  const cancel = () => ending.abort()
  if (reader?.closing?.aborted) cancel()
  reader?.closing?.addEventListener('abort', cancel)
  return { read: readsOf({ page: reader?.page, closing: ending.signal }), cancel }
}

/** Returns the signal that cancels the present request when its page or part closes. */
export const readerOfCall = () => reader?.closing
/** Returns the page for which the present request loads data. */
export const pageOfCall = () => reader?.page
