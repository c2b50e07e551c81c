import { deleteEvalResult, type EvalResultRecord, listPointItemResults, type ResultListQuery } from '@/common/api/evalResults'
import { pagesOf } from '@/components/paged-list/pagesOf'
import { isGoneFrom } from '@/mixins/saving/isGoneFrom'
import { findResult } from './askServer'

/** What the server has of one check item, at one place or at all, as `results-page` takes it. */
export function storedResults(item: Omit<ResultListQuery, 'pageNo' | 'pageSize'>) {
  const load = pagesOf(listPointItemResults)
  return {
    load: (pageNo: number, pageSize: number) => load(pageNo, pageSize, item),
    remove: ({ code }: EvalResultRecord) => deleteEvalResult({ assignCode: item.assignCode, code }),
    // One that was moved is elsewhere.
    isGone: async ({ code }: EvalResultRecord) => (await isGoneFrom(load, 20, item, code)()) && !(await findResult(item, code)),
  }
}
