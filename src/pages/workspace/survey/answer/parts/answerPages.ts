import type { AnswerPage } from '@/common/api/wjAnswers'
import type { ReplyEnvelope } from '@/common/utils/request'
import type { LoadPage } from '@/components/paged-list/listRun'

/** The `load` of a list of answers, whose counts come under one of two names. */
export const answerPages = <Row, Filter>(call: (query: Filter & { pageNo: number; pageSize: number }) => Promise<ReplyEnvelope<AnswerPage<Row> | null>>): LoadPage<Row, Filter> =>
  async (pageNo, pageSize, filter) => {
    const { data: page } = await call({ ...filter, pageNo, pageSize })
    return { rows: page?.data ?? null, total: page?.totalCount ?? page?.total, pages: page?.totalPage ?? page?.pages }
  }
