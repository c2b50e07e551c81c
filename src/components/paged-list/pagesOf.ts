import type { ReplyEnvelope, PageWithTotal } from '@/common/utils/request'
import type { LoadPage } from './listPage'

interface Paging {
  pageNo: number
  pageSize: number
}

/**
 * Returns the `load` of a list for a request that pages by `pageNo` and `pageSize`. All other fields of the query are the list's
 * conditions.
 */
export function pagesOf<Row, Query extends Paging>(
  call: (query: Query) => Promise<ReplyEnvelope<PageWithTotal<Row> | null>>,
): LoadPage<Row, Omit<Query, keyof Paging>> {
  return async (pageNo, pageSize, conditions) => {
    const { data: page } = await call({ ...conditions, pageNo, pageSize } as Query)
    return { rows: page?.data ?? null, total: page?.totalCount ?? page?.total, pages: page?.totalPage ?? page?.pages }
  }
}

/** Returns the `load` of a list for a request that returns all rows at once. The list still draws the rows page by page. */
export function pagesOfAll<Row>(call: () => Promise<Row[]>): LoadPage<Row, unknown> {
  let latest = Promise.resolve<Row[]>([])
  function askAnew() {
    const [before, asked] = [latest, call()]
    // Further pages wait for this response, and are cut from its rows. If the request fails, they are cut from the previous rows.
    latest = asked.catch(() => before)
    return asked
  }
  return async (pageNo, pageSize) => {
    const rows = await (pageNo === 1 ? askAnew() : latest)
    return { rows: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
  }
}
