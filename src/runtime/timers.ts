import { onScopeDispose } from 'vue'
import { usePage } from './page'
import { pageOfCall } from './reads'
import { isOnTop, isUncovered, type PageBelow, rebuildFrom, topPage, wayBackFrom } from './stack'

/**
 * Returns a `setTimeout` whose timers end with the component. Each call returns a function that cancels the timer. Once the component
 * has gone, a late response starts no more timers.
 */
export function usePageTimer(): (action: () => void, ms: number) => () => void {
  const running = new Set<ReturnType<typeof setTimeout>>()
  let gone = false
  onScopeDispose(() => {
    gone = true
    running.forEach(clearTimeout)
  })
  return (action, ms) => {
    if (gone) return () => undefined
    const timer = setTimeout(() => {
      running.delete(timer)
      action()
    }, ms)
    running.add(timer)
    return () => {
      running.delete(timer)
      clearTimeout(timer)
    }
  }
}

/**
 * Returns a function for "toast, then go back": `const leaveAfter = useLeaveAfter()` in the setup, `leaveAfter(1500)` after the
 * change. The page leaves only if it stays on top all the while; otherwise the user has moved on.
 */
export function useLeaveAfter(): (ms: number, to?: number | PageBelow) => void {
  const page = usePage()
  const wait = usePageTimer()
  return (ms, to = 1) => {
    const timesCovered = page.timesCovered
    const stillHere = () => page === topPage() && page.timesCovered === timesCovered
    wait(() => void wayBackFrom(page, to)(stillHere), ms)
  }
}

/**
 * Prepares a way back for later: `const wayBack = useWayBack()` in the setup, `const leave = wayBack(2)` while the user is still on
 * this page, and `leave()` to go back, for instance after a response. `to` is the page that shall show, or the number of pages to
 * close, this page included. Pages that were opened above this page meanwhile close, too. With `onceLeft`, nothing closes unless this
 * page has closed by then.
 */
export function useWayBack(): (to: number | PageBelow, onceLeft?: boolean) => () => Promise<void> {
  const page = usePage()
  return (to, onceLeft = false) => {
    const close = wayBackFrom(page, to)
    return () => close(() => !onceLeft || page.gone)
  }
}

/**
 * Prepares `rebuildFrom` for a page on which the user switches accounts: `const prepare = useRebuildPages()` in the setup,
 * `const rebuild = prepare()` before the switch, and `rebuild()` after it.
 */
export function useRebuildPages(): () => () => Promise<void> {
  const page = usePage()
  return () => rebuildFrom(page)
}

/**
 * Returns a function that tells whether the user is still on this page. Call the returned function before a late response opens a page
 * or a dialog, which must cover neither another page nor the question whether to leave this page.
 */
export function useOnTop(): () => boolean {
  const page = usePage()
  return () => isOnTop(page)
}

/**
 * Does the same as `useOnTop`, but ignores the question whether to leave this page: for effects that no tap has caused, such as a code
 * from the scan key, or a question about the network.
 */
export function useUncovered(): () => boolean {
  const page = usePage()
  return () => isUncovered(page)
}

/** Returns a function that tells whether another page covers the page for which the present request loads data. */
export function coverOfCall(): () => boolean {
  const page = pageOfCall()
  return () => page !== undefined && page !== topPage()
}

/**
 * Returns a function for requests that may overtake each other: only the response to the latest request may change the page.
 *
 *     const begin = useLatest()     // in the setup
 *     const isLatest = begin()      // before a request
 *     if (!isLatest()) return       // after the response: a newer request has begun, or the component has gone
 */
export function useLatest(): () => () => boolean {
  let latest = 0
  let gone = false
  onScopeDispose(() => (gone = true))
  return () => {
    const own = ++latest
    return () => own === latest && !gone
  }
}
