/*
 * Supplies the blank filter for the participants of a survey, and the choices for their status,
 * their channel and their right. The blank filter holds undefined for these three, which matches
 * no `value` below, so no choice is marked at first.
 */
import type { ParticipantFilter } from '@/common/api/wjAnswers'

/** Returns a filter that shows all households. */
export const blankFilter = (surveyCode: string): ParticipantFilter => ({
  surveyCode,
  search: '',
  joinCode: '',
  startDate: '',
  endDate: '',
  repeatAnswer: false,
  status: undefined,
  answerChannel: undefined,
  rightStatus: undefined,
})

export const participantStatusTabs = [
  { text: '未参与', value: 1 },
  { text: '已参与未填写', value: 2 },
  { text: '已填写', value: 3 },
  { text: '待唱票', value: 4 },
]

export const answerChannelTabs = [
  { text: '网络填写', value: 1 },
  { text: '线下填写', value: 2 },
  { text: '电话填写', value: 3 },
]

export const rightStatusTabs = [
  { text: '正常', value: 1 },
  { text: '异常', value: 2 },
]
