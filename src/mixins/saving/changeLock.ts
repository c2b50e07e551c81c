import { shallowReactive } from 'vue'
import { navigateBack } from '@/runtime'

type LockState =
  | 'free'
  | 'changing'
  /** The change was made, but the page shows the state before the change until it has loaded again. */
  | 'stale'
  /** No further change may follow: the page closes, or lies below its success page. */
  | 'finished'

type WayBack = () => Promise<unknown>

interface MadeChange {
  recordKey?: string
  /** Content of the change as a text. A further tap with the same text only repeats the change. */
  wish: string
}

/**
 * Creates a lock that lets only one change through at a time, so that no change is sent twice. Usually all buttons of a page that send
 * changes share one lock.
 */
export function createChangeLock() {
  const lock = shallowReactive({ state: 'free' as LockState })
  let wayBack: WayBack | undefined
  let reload: (() => Promise<unknown>) | undefined
  let latest: MadeChange | undefined
  let loading: Promise<void> | undefined

  /**
   * Releases the lock of a stale page once the page has loaded again. Call when a load starts; call the returned function when it
   * succeeds. A load that started before the change doesn't count.
   */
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
    /** A change is under way, or has succeeded and closes the page. */
    get isSaving() {
      return lock.state === 'changing' || lock.state === 'finished'
    },
    /** The page still shows the state before its last change. */
    get isStale() {
      return lock.state === 'stale'
    },
    /** Takes the lock for a change. Returns false if another change holds it. */
    tryLock(): boolean {
      if (lock.state !== 'free') return false
      lock.state = 'changing'
      return true
    },
    free(): void {
      lock.state = 'free'
    },
    /** Keeps the lock until the page has loaded again. `load` reloads the page; `latest` returns `change` meanwhile. */
    holdUntilLoaded(load: () => Promise<unknown>, change: MadeChange): void {
      lock.state = 'stale'
      reload = load
      latest = change
    },
    /** Returns the change that has made the page stale. */
    latest: () => latest,
    /** Reloads a stale page. Calls during a reload share this reload. */
    catchUp: (): Promise<void> => (loading ??= reload ? loadOnce(reload) : undefined) ?? Promise.resolve(),
    /** Locks the page for good. `close` closes the page when the user returns to it, or goes back from it. */
    finish(close: WayBack = () => navigateBack()): void {
      lock.state = 'finished'
      wayBack = close
    },
    beginLoad,
    /** Closes a page that `finish` has locked. A second call does nothing. */
    closePage(): Promise<unknown> | undefined {
      const close = wayBack
      wayBack = undefined
      return close?.()
    },
  }
}
