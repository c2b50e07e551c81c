import { onScopeDispose } from 'vue'
import { usePage } from './page'
import { isOnTop, type PageBelow, renewalFrom, topPage, wayBackFrom } from './stack'

/**
 * Gives a `setTimeout` whose timers die with the component; each call returns what cancels it.
 * An answer that comes after the component has gone starts none.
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
 * "Toast, then go back": `const leaveAfter = useLeaveAfter()` in the setup, `leaveAfter(1500)` when it is done.
 * The page leaves only if it stays on top all the while; once left or covered, the user has moved on.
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
 * To be called before the user may have gone on: gives what closes the page and others below it, as far as they are still
 * there. `to` says how many in all, or which page shall show. `onceLeft`: nothing closes while this page itself is open.
 */
export function useWayBack(): (to: number | PageBelow, onceLeft?: boolean) => () => Promise<void> {
  const page = usePage()
  return (to, onceLeft = false) => {
    const close = wayBackFrom(page, to)
    return () => close(() => !onceLeft || page.gone)
  }
}

/** To be called before another account takes over; see `renewalFrom`. */
export function useRebuildPages(): () => () => Promise<void> {
  const page = usePage()
  return () => renewalFrom(page)
}

/** Gives what tells whether the user is still on this page: what is opened late must not cover another one. */
export function useOnTop(): () => boolean {
  const page = usePage()
  return () => isOnTop(page)
}

/**
 * For calls that may overtake each other: only the answer to the last one may change the page.
 *
 *     const begin = useLatest()     // in the setup
 *     const stands = begin()        // before a call
 *     if (!stands()) return         // after it: a newer call has begun, or the component has gone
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
