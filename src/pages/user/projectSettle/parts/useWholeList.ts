import { type Ref, shallowRef } from 'vue'
import type { ReplyEnvelope } from '@/common/utils/request'
import type { ListPage } from '@/components/paged-list/listPage'
import type { PagedList } from '@/components/paged-list/listRun'
import { copy, same } from '@/mixins/saving/copy'
import { useLatest } from '@/runtime'

/** A list that comes in one piece, with the figures of all its rows: both always belong to one question. */
export function useWholeList<Whole extends { list?: object[] | null }, Query>(
  list: Ref<PagedList | undefined>,
  ask: (query: Query) => Promise<ReplyEnvelope<Whole | null>>,
) {
  type Row = NonNullable<Whole['list']>[number]
  const whole = shallowRef<Whole>()
  const begin = useLatest()
  let answered: Query | undefined

  async function load(_pageNo: number, _pageSize: number, query: Query): Promise<ListPage<Row>> {
    const isLatest = begin()
    try {
      const { data } = await ask(query)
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

  /** What answers another question goes at once. */
  function reload() {
    const empty = !list.value?.isCurrent()
    if (empty) whole.value = undefined
    return list.value?.reload({ empty })
  }

  return { whole, load, reload }
}
