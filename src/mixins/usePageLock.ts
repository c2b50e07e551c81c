import { pageQuery } from '@/runtime'
import { type ChangeLock, createChangeLock } from './changeLock'

// Each opened page has its own record of values, which stands for it here.
const locks = new WeakMap<object, ChangeLock>()

/** The one lock of this page, shared by all of its parts. */
export function usePageLock(): ChangeLock {
  const page = pageQuery()
  const lock = locks.get(page) ?? createChangeLock()
  locks.set(page, lock)
  return lock
}
