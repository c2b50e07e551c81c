import { shallowReactive } from 'vue'
import { navigateBack } from '@/runtime'

type LockState =
  | 'free'
  | 'changing'
  /** The change is done; what the page shows is old until it has loaded again. */
  | 'stale'
  /** The change is done and nothing may follow it: the page leaves, or lies under its success page. */
  | 'finished'

type WayBack = () => Promise<unknown>

/** Holds all buttons of a page that change something, so that nothing is sent twice. */
export function createChangeLock() {
  const lock = shallowReactive({ state: 'free' as LockState })
  let wayBack: WayBack | undefined
  let reload: (() => Promise<unknown>) | undefined
  let latest: unknown
  let loading: Promise<void> | undefined

  /** To be called as a load begins. What it gives is called with the load's success: one that began too early frees nothing. */
  function beginLoad(): () => void {
    const showsTheChange = lock.state === 'stale'
    return () => {
      if (showsTheChange && lock.state === 'stale') lock.state = 'free'
    }
  }

  async function loadOnce(load: () => Promise<unknown>): Promise<void> {
    reload = undefined
    const loaded = beginLoad()
    const came = await load().catch(() => false)
    loading = undefined
    if (came === false) reload ??= load
    else loaded()
  }

  return {
    get isFree() {
      return lock.state === 'free'
    },
    /** The page still shows what was there before the last change. */
    get isStale() {
      return lock.state === 'stale'
    },
    take(): boolean {
      if (lock.state !== 'free') return false
      lock.state = 'changing'
      return true
    },
    free(): void {
      lock.state = 'free'
    },
    /** `load`: how the page comes to show the change. */
    holdUntilLoaded(load: () => Promise<unknown>, change?: unknown): void {
      lock.state = 'stale'
      reload = load
      latest = change
    },
    /** The change that has made the page old. */
    latest: () => latest,
    /** Loads what is old; once, however often it is asked for. */
    catchUp: (): Promise<void> => (loading ??= reload ? loadOnce(reload) : undefined) ?? Promise.resolve(),
    /** `close`: how the page goes when the user comes back to it, or goes back from it. */
    finish(close: WayBack = () => navigateBack()): void {
      lock.state = 'finished'
      wayBack = close
    },
    beginLoad,
    /** Closes a page whose change is done; once. */
    close(): Promise<unknown> | undefined {
      const close = wayBack
      wayBack = undefined
      return close?.()
    },
  }
}
