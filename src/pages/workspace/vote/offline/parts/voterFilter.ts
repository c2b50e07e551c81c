import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { cast, type FilterSection, type HouseFilter, taken } from '@/features/canvass/houseFilter'

/** By `joinStatus`. */
export const voterStatusList = [
  { text: '未投票', value: 1, dot: '#fff' },
  { text: '已领未投', value: 2, dot: taken },
  { text: '已投票', value: 3, dot: cast },
  { text: '已领已投', value: 4, dot: cast },
]

export const groundOf = (joinStatus?: number, bgColor?: string | null) => voterStatusList.slice(1).find(({ value }) => value === joinStatus)?.dot ?? bgColor

const visitResults: [text: string, value: number][] = [
  ['已领未投', 101],
  ['不领票', 102],
  ['没找到业主', 104],
  ['非自住', 105],
  ['计划其他渠道投票', 106],
  ['计划电话投票', 108],
  ['计划其他投票', 109],
  ['未接通', 303],
  ['已接通稍后联系', 305],
  ['已通知', 318],
  ['通过其他渠道投票', 316],
  ['委托代投', 325],
  ['拒绝业主认证', 314],
  ['号码错误', 310],
  ['已拨打', 317],
  ['线上已参会未投票', 501],
  ['信息变更', 902],
]

const inOrder = (...texts: string[]) => texts.map((text, index) => ({ text, value: index + 1 }))

/** Headings of the filter; the fields are those of a query. */
export const voterSections = (houseTags: FilterSection['options']): FilterSection[] => [
  { title: '票权状态', field: 'rightsStatus', options: inOrder('正常', '限制', '删除') },
  { title: '是否排除非自住', field: 'excludeLived', options: [{ text: '是', value: 1 }, { text: '否', value: 0 }] },
  { title: '未拜访', field: 'visitAction', options: inOrder('从未拜访过', '从未上过门', '从未打过电话', '其他') },
  { title: '最新拜访结果', field: 'visitResult', options: visitResults.map(([text, value]) => ({ text, value })), several: true },
  { title: '房屋标签', field: 'tagCodeList', options: houseTags, several: true },
]

export function voterQuery(subjectCode: string, { search, statuses, order, choices, range }: HouseFilter): Omit<VisitHouseQuery, 'pageNo' | 'pageSize'> {
  const { addrId, addrLevel } = range
  return { subjectCode, addrId, addrLevel, search, voteResult: statuses, orderColumn: order, ...choices as Pick<VisitHouseQuery, 'visitResult' | 'tagCodeList'> }
}
