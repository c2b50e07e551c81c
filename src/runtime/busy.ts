import { computed, onScopeDispose } from 'vue'
import { type Busy, type BusyOptions, cover } from './cover'
import { pageInSetup, usePage } from './page'
import { livingPages, topPage } from './stack'

/** Lies over the page until the last of its callers has ended, or the page goes. */
export const busy = (text?: string, options?: BusyOptions): Busy => cover(pageInSetup() ?? topPage(), text, options)

/**
 * `busy` covers the page that is on top when it is called. Where that may be another page by then, as in the reload after
 * a change, take the `busy` that this gives: it covers the page in whose setup it was made.
 */
export function useBusy(): typeof busy {
  const page = usePage()
  return (text, options) => cover(page, text, options)
}

/**
 * The same for loads of which only the last one counts: a new one ends the overlay of the one before it, and the component
 * that goes takes its own along. The arrow in the page's bar stays free: a load may hang for minutes.
 */
export function useLatestBusy(): typeof busy {
  const page = usePage()
  let latest: Busy | undefined
  onScopeDispose(() => latest?.end())
  return (text, options) => {
    latest?.end()
    return (latest = cover(page, text, { sparesArrow: true, ...options }))
  }
}

/** Whether an overlay lies over this page. */
export function useIsCovered() {
  const page = usePage()
  return computed(() => page.busyCalls.length > 0)
}

export async function withBusy<Result>(text: string, work: () => Promise<Result>, options?: BusyOptions): Promise<Result> {
  const overlay = busy(text, options)
  try {
    return await work()
  } finally {
    overlay.end()
  }
}

/**
 * Gives what shows the circle of a pull-down while the page loads again by itself: the user can go on with what is
 * there. An answer that comes at once needs none.
 */
export function useRefreshCircle() {
  const page = usePage()
  return async <Result>(work: () => Promise<Result>): Promise<Result> => {
    const timer = setTimeout(() => (page.refreshing = true), 300)
    try {
      return await work()
    } finally {
      clearTimeout(timer)
      page.refreshing = false
    }
  }
}

export function endAllBusy(): void {
  livingPages.value.forEach((page) => page.busyCalls.splice(0))
}
