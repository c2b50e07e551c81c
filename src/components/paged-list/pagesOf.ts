import type { ReplyEnvelope, PageWithTotal } from '@/common/utils/request'
import type { LoadPage } from './listRun'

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
