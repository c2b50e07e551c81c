import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { type HouseFilter, houseQuery, joinStatuses } from '@/features/canvass/houseFilter'

export const voterStatusList = joinStatuses('未投票', '已领未投', '已投票', '已领已投')

export const visitResults: [text: string, value: number][] = [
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

export const voterQuery = (subjectCode: string, filter: HouseFilter): Omit<VisitHouseQuery, 'pageNo' | 'pageSize'> => ({ subjectCode, ...houseQuery(filter) })
