import { type Ref, shallowRef, useTemplateRef } from 'vue'
import type { AddressRange, CallAllocationSearch } from '@/common/api/callAllocation'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { ask, withBusy } from '@/runtime'
import type { CallTaker } from './callShares'

/** Service order for calls to house owners, or for the check of these calls. `superCode`: code of the order's project. */
export interface CalledOrder {
  goodsCode: string
  goodsType: number
  goodsName: string
  superCode: string
  communityId: string
  communityName: string
}

/** Filter options that tell whether the calls are allocated already. */
export const allocationStates = [
  { label: '全部', value: 0 },
  { label: '未分配', value: 2 },
  { label: '已分配', value: 1 },
]

/** Returns a person as an entry of a list. */
export const optionOf = ({ nick, userCode, phone }: CallTaker) => ({ label: nick, value: userCode, desc: phone })

type Place = Pick<CallAllocationSearch, 'assignCode' | 'projectCode' | 'projectType' | 'addressList'>

/**
 * Holds the parts that all filters for the allocation of calls share: the people, `house-range` (`ref="ranges"`) and `wait-dis-popup`
 * (`ref="sharing"`).
 */
export function useSharing<Person, Search extends Place>(
  order: CalledOrder,
  listPeople: (goodsCode: string) => Promise<{ data: Person[] | null }>,
  clear: () => void,
) {
  const ranges = useTemplateRef<{ read: () => AddressRange[]; remove: () => void }>('ranges')
  const sharing = useTemplateRef<{ show: (search: Search, people: Person[], name: string) => Promise<void> }>('sharing')

  const people: Ref<Person[]> = shallowRef([])
  const loadPeople = useQuietLoad(
    () => listPeople(order.goodsCode),
    (found) => (people.value = found ?? []),
  )
  void loadPeople()

  function load() {
    ranges.value?.read()
    return loadPeople()
  }

  /** Returns the conditions for the order's calls in the chosen range of houses. */
  const place = (): Place => ({
    assignCode: order.goodsCode,
    projectCode: order.superCode,
    projectType: order.goodsType,
    addressList: ranges.value!.read(),
  })

  async function share(search: Search) {
    // The people may have failed to load, or may still be loading.
    if (!people.value.length) await withBusy('', loadPeople)
    return sharing.value?.show(search, people.value, order.goodsName)
  }

  function resetFilter() {
    clear()
    ranges.value?.remove()
    people.value = []
    return loadPeople()
  }

  async function handleReset() {
    const answer = await ask({ title: '重置确认', content: '是否重置所有查询项', confirmText: '重置', danger: true })
    if (answer === 'confirm') await resetFilter()
  }

  return { place, people, load, share, resetFilter, handleReset }
}
