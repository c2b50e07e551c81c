import { ref, shallowRef } from 'vue'
import type { PagedList } from '@/components/paged-list/listRun'
import { pagesOfAll } from '@/components/paged-list/pagesOf'
import { useTicks } from '@/features/inspection/useTicks'
import { useLatest } from '@/runtime'

/**
 * A finding that was recorded on the spot. `images` holds the photos of a finding on this phone, `imageLst` those of a finding on the
 * server.
 */
interface ListedFinding {
  code: string
  createTime: string
  /** Name of the user who recorded a finding that waits on this phone. */
  recordedBy?: string
  content?: string
  images?: { url: string }[]
  imageLst?: { url: string }[]
}

interface FindingGroup {
  assignDataCode: string
  assignDataName: string
  dataLst: ListedFinding[]
}

export interface FindingRow {
  finding: ListedFinding
  /** Check item with all its findings. */
  group: FindingGroup
}

export type FindingList = Pick<ReturnType<typeof useFindingList>, 'list' | 'page' | 'ticks'>

/** Findings by check item, with checkboxes. `finding-list` renders them page by page. */
export function useFindingList(load: () => Promise<FindingGroup[]>) {
  const list = ref<PagedList>()
  const rows = shallowRef<FindingRow[]>([])
  const ticks = useTicks<FindingRow>({ rows: () => rows.value, code: ({ finding }) => finding.code })
  const begin = useLatest()
  let loadGroups = load

  const page = pagesOfAll(async () => {
    const isLatest = begin()
    // While the list shows nothing, no finding counts as ticked: "删除" must not delete findings that the user doesn't see.
    if (!list.value?.shown().rows.length) rows.value = []
    const groups = await loadGroups()
    const found = groups.reduce<FindingRow[]>((all, group) => all.concat(group.dataLst.map((finding) => ({ finding, group }))), [])
    if (isLatest()) rows.value = found
    return found
  })

  /** Removes findings from the list at once, without waiting for the next response. */
  function drop(codes: string[]) {
    if (!rows.value.some(({ finding }) => codes.includes(finding.code))) return
    const groups = [...new Set(rows.value.map(({ group }) => group))]
    const left = groups.map((group) => ({ ...group, dataLst: group.dataLst.filter(({ code }) => !codes.includes(code)) }))
    loadGroups = () => Promise.resolve(left.filter(({ dataLst }) => dataLst.length))
    void list.value?.restart({ whole: true })
    loadGroups = load
  }

  return {
    list,
    page,
    ticks,
    drop,
    reload: () => list.value?.restart() ?? Promise.resolve(false),
  }
}

export const deletion = {
  title: '删除确认',
  content: '确定要删除选中的内容吗？',
  confirmText: '删除',
  danger: true,
  closeOnClickOutside: true,
}
