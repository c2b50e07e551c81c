import { computed, ref } from 'vue'
import type { LoadPage } from '@/components/paged-list/listPage'
import { createListRun, type ShownRun } from '@/components/paged-list/listRun'
import { onReturn, toast, useBusy, useLatest } from '@/runtime'

interface HandedHouses<House, Conditions> extends ShownRun<House, Conditions> {
  /** Position of the house that shows first. */
  index: number
  pageSize: number
}

/** Goes from house to house of a list: first through the loaded pages, then through the pages after them. */
export function useHousePager<House extends object, Conditions>(
  handed: HandedHouses<House, Conditions> | undefined,
  load: LoadPage<House, Conditions>,
  /** Fields that together identify a house. */
  namedBy: (keyof House)[],
) {
  const { pageSize = 0, index: first = 0, ...from } = handed ?? { conditions: undefined as Conditions, pageNo: 0, total: 0, rows: [] }
  const list = createListRun<House, Conditions>({
    load,
    conditions: () => from.conditions,
    pageSize: () => pageSize,
    namedBy,
    from,
  })
  const index = ref(first)
  const rows = computed(() => list.blocks.value.reduce<House[]>((all, block) => all.concat(block.rows), []))
  const house = computed(() => rows.value[index.value])
  const busy = useBusy()
  const begin = useLatest()

  // The user may have visited the shown house on the page above, so that the house has left the list.
  onReturn(() => list.changed(1))

  const atTheEnd = () => void toast('再怎么滑也没有了')

  function previous(): void {
    begin()
    if (index.value) index.value--
    else atTheEnd()
  }

  async function next(): Promise<void> {
    const isLatest = begin()
    const isLast = index.value === rows.value.length - 1
    if (isLast && list.state.now !== 'ended') {
      const overlay = busy('')
      await list.next().finally(overlay.end)
      if (!isLatest() || list.state.now === 'failed') return
    }
    if (index.value < rows.value.length - 1) index.value++
    else atTheEnd()
  }

  /** Returns the loaded houses and the position of the shown house, so that the page can store them. */
  const loaded = () => ({ ...list.read(), index: index.value })

  return { house, index, previous, next, loaded }
}
