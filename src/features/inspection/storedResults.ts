import { deleteEvalResult, type EvalResultRecord, listPointItemResults, type ResultListQuery } from '@/common/api/evalResults'
import { pagesOf } from '@/components/paged-list/pagesOf'
import { isGoneFrom } from '@/mixins/saving/isGoneFrom'
import { findResult } from './askServer'

/**
 * Returns the functions with which `results-page` loads and deletes the stored results of one check item, at one place or everywhere.
 */
export function storedResults(item: Omit<ResultListQuery, 'pageNo' | 'pageSize'>) {
  const load = pagesOf(listPointItemResults)
  return {
    load: (pageNo: number, pageSize: number) => load(pageNo, pageSize, item),
    remove: ({ code }: EvalResultRecord) => deleteEvalResult({ assignCode: item.assignCode, code }),
    // A result that is missing in this list may have been moved to another place.
    isGone: async ({ code }: EvalResultRecord) => (await isGoneFrom(load, 20, item, code)()) && !(await findResult(item, code)),
  }
}
