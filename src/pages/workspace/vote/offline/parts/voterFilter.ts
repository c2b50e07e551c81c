import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { cast, type FilterSection, type HouseFilter, taken } from '@/features/canvass/houseFilter'
import { outcomesToFilter } from '@/features/canvass/visitOutcomes'

/** By `joinStatus`. */
export const voterStatusList = [
  { text: '未投票', value: 1, dot: '#fff' },
  { text: '已领未投', value: 2, dot: taken },
  { text: '已投票', value: 3, dot: cast },
  { text: '已领已投', value: 4, dot: cast },
]

export const groundOf = (joinStatus?: number, bgColor?: string | null) => voterStatusList.slice(1).find(({ value }) => value === joinStatus)?.dot ?? bgColor

const inOrder = (...texts: string[]) => texts.map((text, index) => ({ text, value: index + 1 }))

/** Headings of the filter; the fields are those of a query. */
export const voterSections = (houseTags: FilterSection['options']): FilterSection[] => [
  { title: '票权状态', field: 'rightsStatus', options: inOrder('正常', '限制', '删除') },
  { title: '是否排除非自住', field: 'excludeLived', options: [{ text: '是', value: 1 }, { text: '否', value: 0 }] },
  { title: '未拜访', field: 'visitAction', options: inOrder('从未拜访过', '从未上过门', '从未打过电话', '其他') },
  { title: '最新拜访结果', field: 'visitResult', options: outcomesToFilter, several: true },
  { title: '房屋标签', field: 'tagCodeList', options: houseTags, several: true },
]

export function voterQuery(subjectCode: string, { search, statuses, order, choices, range }: HouseFilter): Omit<VisitHouseQuery, 'pageNo' | 'pageSize'> {
  const { addrId, addrLevel } = range
  return { subjectCode, addrId, addrLevel, search, voteResult: statuses, orderColumn: order, ...choices as Pick<VisitHouseQuery, 'visitResult' | 'tagCodeList'> }
}
