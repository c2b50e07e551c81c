import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { type HouseFilter, houseQuery, joinStatuses } from '@/features/canvass/houseFilter'

export const voterStatusList = joinStatuses('未投票', '已领未投', '已投票', '已领已投')

export const visitResults = [
  { text: '已领未投', value: 101 },
  { text: '不领票', value: 102 },
  { text: '没找到业主', value: 104 },
  { text: '非自住', value: 105 },
  { text: '计划其他渠道投票', value: 106 },
  { text: '计划电话投票', value: 108 },
  { text: '计划其他投票', value: 109 },
  { text: '未接通', value: 303 },
  { text: '已接通稍后联系', value: 305 },
  { text: '已通知', value: 318 },
  { text: '通过其他渠道投票', value: 316 },
  { text: '委托代投', value: 325 },
  { text: '拒绝业主认证', value: 314 },
  { text: '号码错误', value: 310 },
  { text: '已拨打', value: 317 },
  { text: '线上已参会未投票', value: 501 },
  { text: '信息变更', value: 902 },
]

export const voterQuery = (subjectCode: string, filter: HouseFilter): Omit<VisitHouseQuery, 'pageNo' | 'pageSize'> => ({ subjectCode, ...houseQuery(filter) })
