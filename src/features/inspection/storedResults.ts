import { deleteEvalResult, type EvalResultRecord, listPointItemResults, type ResultListQuery } from '@/common/api/evalResults'
import { pagesOf } from '@/components/paged-list/pagesOf'
import { findResult } from './askServer'

/** What the server has of one check item, at one place or at all, as `results-page` takes it. */
export function storedResults(item: Omit<ResultListQuery, 'pageNo' | 'pageSize'>) {
  const load = pagesOf(listPointItemResults)
  return {
    load: (pageNo: number, pageSize: number) => load(pageNo, pageSize, item),
    remove: ({ code }: EvalResultRecord) => deleteEvalResult({ assignCode: item.assignCode, code }),
    isGone: async ({ code }: EvalResultRecord) => !(await findResult(item, code)),
  }
}
