import type { ListPage, LoadPage } from '@/components/paged-list/listRun'
import { cannotTell } from './attempts'

/** Whether a first page holds all that there is. */
export function isWhole({ rows, total, pages }: ListPage<object>, pageSize: number): boolean {
  const count = rows?.length ?? 0
  // A total below what has come tells nothing.
  return !!rows && (pages != null ? pages <= 1 : total != null && total >= count ? total === count : count < pageSize)
}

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
