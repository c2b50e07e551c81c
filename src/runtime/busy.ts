import { computed, onScopeDispose } from 'vue'
import { type Busy, type BusyOptions, cover } from './cover'
import { pageInSetup, usePage } from './page'
import { livingPages, topPage } from './stack'

/** Covers the page with an overlay until all callers have ended their `busy`, or the page closes. */
export const busy = (text?: string, options?: BusyOptions): Busy => cover(pageInSetup() ?? topPage(), text, options)

/**
 * Returns a `busy` that always covers this page. The plain `busy` covers the page on top if it is called after the setup. By then this
 * may be another page, for instance in the reload after a change.
 */
export function useBusy(): typeof busy {
  const page = usePage()
  return (text, options) => cover(page, text, options)
}

/**
 * Returns a `busy` for loads of which only the latest counts: a new overlay ends the previous one, and the last overlay ends with
 * the component. The arrow in the page's bar stays free, because a load may hang for minutes.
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

/** Tells whether an overlay covers this page. */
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
 * Returns a function that runs a load and meanwhile shows the circle of a pull-down instead of an overlay, so that the user can go on
 * with the old data. If the response arrives at once, no circle shows.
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
