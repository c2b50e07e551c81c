import { computed, shallowRef } from 'vue'
import { listCustTags } from '@/common/api/crm'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import type { FilterSection } from './houseFilter'

const inOrder = (...texts: string[]) => texts.map((text, index) => ({ text, value: index + 1 }))

/** Returns the filter sections of a list of houses; their fields are those of the query. The tags of houses load a little later. */
export function useHouseSections(visitResults: FilterSection['options']) {
  const houseTags = shallowRef<FilterSection['options']>([])
  void useQuietLoad(
    () => listCustTags(-1),
    (tags) => {
      houseTags.value = [{ text: '无标签', value: '-1' }, ...(tags ?? []).map(({ text, code }) => ({ text, value: code }))]
    },
  )()

  return computed<FilterSection[]>(() => [
    { title: '票权状态', field: 'rightsStatus', options: inOrder('正常', '限制', '删除') },
    {
      title: '是否排除非自住',
      field: 'excludeLived',
      options: [
        { text: '是', value: 1 },
        { text: '否', value: 0 },
      ],
    },
    { title: '未拜访', field: 'visitAction', options: inOrder('从未拜访过', '从未上过门', '从未打过电话', '其他') },
    { title: '最新拜访结果', field: 'visitResult', options: visitResults, several: true },
    { title: '房屋标签', field: 'tagCodeList', options: houseTags.value, several: true },
  ])
}
