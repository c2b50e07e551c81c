import { isLastPage, type ListPage, type LoadPage } from '@/components/paged-list/listPage'
import { cannotTell } from './attempts'

/** Whether a first page holds all that there is. Without a list or a count it tells nothing. */
export const isWhole = (page: ListPage<object>, pageSize: number): boolean =>
  (page.rows ?? page.total ?? page.pages) != null && isLastPage(page, 1, page.rows?.length ?? 0, pageSize)

/**
 * For the `creates` of a deletion: whether the first page of a list shows that the record has gone. Where others follow, it may
 * stand on one of those. `pageSize` is that of the list itself: of a larger page a server may leave out the end.
 */
export const isGoneFrom =
  <Row extends { code: string }, Conditions>(load: LoadPage<Row, Conditions>, pageSize: number, conditions: Conditions, code: string) =>
  async (): Promise<boolean> => {
    const page = await load(1, pageSize, conditions)
    if (page.rows?.some((row) => row.code === code)) return false
    if (!isWhole(page, pageSize)) throw cannotTell
    return true
  }
