import type { LoadPage } from '@/components/paged-list/listRun'
import { cannotTell } from './attempts'

/**
 * For the `creates` of a deletion: whether the first page of a list shows that the record has gone. Where others follow, it may
 * stand on one of those. `pageSize` is that of the list itself: of a larger page a server may leave out the end.
 */
export const isGoneFrom =
  <Row extends { code: string }, Conditions>(load: LoadPage<Row, Conditions>, pageSize: number, conditions: Conditions, code: string) =>
  async (): Promise<boolean> => {
    const { rows, total, pages } = await load(1, pageSize, conditions)
    if (rows?.some((row) => row.code === code)) return false
    const count = rows?.length ?? 0
    // A total below what has come tells nothing.
    const isWhole = pages != null ? pages <= 1 : total != null && total >= count ? total === count : count < pageSize
    if (!rows || !isWhole) throw cannotTell
    return true
  }
