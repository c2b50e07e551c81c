import type { SurveyPageReply } from '@/common/api/wjSurvey'
import type { ListPage } from '@/components/paged-list/listPage'

/** Returns the rows and counts of a page. The server puts them into the reply's `data`, or beside it. */
export function repliedPage<Row>(reply: SurveyPageReply<Row>): ListPage<Row> {
  const page = Array.isArray(reply.data) ? undefined : reply.data
  const rows = [reply.data, page?.data, page?.list, reply.list].find(Array.isArray) as Row[] | undefined
  if (!rows) return { rows: [], pages: 0, total: 0 }
  return {
    rows,
    pages: page?.totalPage ?? reply.totalPage,
    total: page?.total ?? page?.totalCount ?? reply.total ?? reply.totalCount,
  }
}
