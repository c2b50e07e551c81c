import { onePerPage } from '@/runtime'
import { createChangeLock } from './changeLock'

/** The one lock of this page, shared by all of its parts. */
export const usePageLock = onePerPage(createChangeLock)
