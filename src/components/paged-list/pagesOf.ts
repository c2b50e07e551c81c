import type { ReplyEnvelope, PageWithTotal } from '@/common/utils/request'
import type { LoadPage } from './listPage'

interface Paging {
  pageNo: number
  pageSize: number
}

/** The `load` of a list whose call pages by `pageNo` and `pageSize`; the rest of its query are the list's conditions. */
export function pagesOf<Row, Query extends Paging>(
  call: (query: Query) => Promise<ReplyEnvelope<PageWithTotal<Row> | null>>,
): LoadPage<Row, Omit<Query, keyof Paging>> {
  return async (pageNo, pageSize, conditions) => {
    const { data: page } = await call({ ...conditions, pageNo, pageSize } as Query)
    return { rows: page?.data ?? null, total: page?.totalCount ?? page?.total, pages: page?.totalPage ?? page?.pages }
  }
}

/** The same for a call that answers all rows at once: a phone draws them page by page. */
export function pagesOfAll<Row>(call: () => Promise<Row[]>): LoadPage<Row, unknown> {
  let latest = Promise.resolve<Row[]>([])
  function askAnew() {
    const [before, asked] = [latest, call()]
    // Further pages are asked for before it has come. Where it fails, they belong to the answer before.
    latest = asked.catch(() => before)
    return asked
  }
  return async (pageNo, pageSize) => {
    const rows = await (pageNo === 1 ? askAnew() : latest)
    return { rows: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
  }
}
