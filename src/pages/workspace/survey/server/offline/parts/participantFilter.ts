/*
 * Provides the choices for filtering participants: the join statuses in the words of a survey, and
 * the visit results as pairs of text and value.
 */
import { joinStatuses } from '@/features/canvass/houseFilter'

export const surveyJoinStatusFilters = joinStatuses('未填写', '已领未投', '已填写', '已领已投')

/**
 * The visit form has its own list, surveyVisitResults. Values such as 108 occur in both with
 * different texts, so keep the numbers alike.
 */
export const surveyVisitResultTags = [
  { text: '已领未投', value: 101 },
  { text: '不参与', value: 102 },
  { text: '没找到参与者', value: 104 },
  { text: '非自住', value: 105 },
  { text: '计划电话填写', value: 108 },
  { text: '计划其他填写', value: 109 },
  { text: '未接通', value: 303 },
  { text: '已接通稍后联系', value: 305 },
  { text: '已通知', value: 318 },
  { text: '计划纸质填写', value: 320 },
  { text: '计划网络及其他方式填写', value: 322 },
  { text: '委托代投', value: 325 },
  { text: '拒绝业主认证', value: 314 },
  { text: '号码错误', value: 310 },
  { text: '已拨打', value: 317 },
  { text: '线上已参会未填写', value: 501 },
  { text: '信息变更', value: 902 },
]
