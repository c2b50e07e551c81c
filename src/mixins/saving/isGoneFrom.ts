import { alike } from '@/common/utils/copy'
import { isLastPage, type ListPage, type LoadPage } from '@/components/paged-list/listPage'
import { cannotTell } from './attempts'

/**
 * Returns whether the first page of a list holds all rows. Returns false if the reply has neither rows nor counts, as it then proves
 * nothing.
 */
export const isWhole = (page: ListPage<object>, pageSize: number): boolean =>
  (page.rows ?? page.total ?? page.pages) != null && isLastPage(page, 1, page.rows?.length ?? 0, pageSize)

/**
 * Returns the `findOutcome` of a deletion: tells whether the record is missing on the first page of a list. If more pages follow, the
 * record may be on one of them, and the function rejects with `cannotTell`. `pageSize` is the page size of the list itself: a server
 * may cut a larger page short.
 */
export const isGoneFrom =
  <Row extends { code: string }, Conditions>(load: LoadPage<Row, Conditions>, pageSize: number, conditions: Conditions, code: string) =>
  async (): Promise<boolean> => {
    const page = await load(1, pageSize, conditions)
    if (page.rows?.some((row) => alike(row.code, code))) return false
    if (!isWhole(page, pageSize)) throw cannotTell
    return true
  }
