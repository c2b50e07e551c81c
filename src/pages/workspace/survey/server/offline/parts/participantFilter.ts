import { joinStatuses } from '@/features/canvass/houseFilter'

export const surveyJoinStatusFilters = joinStatuses('未填写', '已领未投', '已填写', '已领已投')

export const surveyVisitResultTags: [text: string, value: number][] = [
  ['已领未投', 101],
  ['不参与', 102],
  ['没找到参与者', 104],
  ['非自住', 105],
  ['计划电话填写', 108],
  ['计划其他填写', 109],
  ['未接通', 303],
  ['已接通稍后联系', 305],
  ['已通知', 318],
  ['计划纸质填写', 320],
  ['计划网络及其他方式填写', 322],
  ['委托代投', 325],
  ['拒绝业主认证', 314],
  ['号码错误', 310],
  ['已拨打', 317],
  ['线上已参会未填写', 501],
  ['信息变更', 902],
]
