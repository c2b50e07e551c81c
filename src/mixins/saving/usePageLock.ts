import { onePerPage } from '@/runtime'
import { createChangeLock } from './changeLock'

/** Returns the lock of this page, which all parts of the page share. */
export const usePageLock = onePerPage(createChangeLock)
