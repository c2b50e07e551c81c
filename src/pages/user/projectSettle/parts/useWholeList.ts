import { type Ref, shallowRef } from 'vue'
import { copy, same } from '@/common/utils/copy'
import type { ReplyEnvelope } from '@/common/utils/request'
import type { ListPage } from '@/components/paged-list/listPage'
import type { PagedList } from '@/components/paged-list/listRun'
import { useLatest } from '@/runtime'

/** Loads a list that arrives in one response with the totals of all its rows. Rows and totals always belong to the same query. */
export function useWholeList<Whole extends { list?: object[] | null }, Query>(
  list: Ref<PagedList | undefined>,
  fetchWhole: (query: Query) => Promise<ReplyEnvelope<Whole | null>>,
) {
  type Row = NonNullable<Whole['list']>[number]
  const whole = shallowRef<Whole>()
  const begin = useLatest()
  let answered: Query | undefined

  async function load(_pageNo: number, _pageSize: number, query: Query): Promise<ListPage<Row>> {
    const isLatest = begin()
    try {
      const { data } = await fetchWhole(query)
      if (!data) throw new Error('no data')
      if (isLatest()) {
        whole.value = data
        answered = copy(query)
      }
      return { rows: data.list ?? [], total: data.list?.length ?? 0 }
    } catch (failure) {
      if (isLatest() && !same(query, answered)) whole.value = undefined
      throw failure
    }
  }

  /** Loads the list again. If the query has changed, the old rows and totals disappear at once. */
  function reload() {
    const empty = !list.value?.isCurrent()
    if (empty) whole.value = undefined
    return list.value?.reload({ empty })
  }

  return { whole, load, reload }
}
