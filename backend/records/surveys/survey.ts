import type { SurveyContact } from '@/common/api/wjSurvey'
import type { VoteChannel } from '@/common/api/pollBallot'
import { demoFile } from '../../files'
import { now } from '../../time'
import { isRunning, type Activity } from '../meetings/meeting'

/** A survey of residents. A survey without participants has no addresses, and anyone may answer. */
export interface Survey extends Omit<Activity, 'communityId'> {
  /** Null: all communities of the organisation. */
  communityId: number | null
  published: boolean
  useParticipantFlag: boolean
  /** Index of the kind in `kinds`. */
  type: number
  image: string
  description: string
  scopeDescription: string
  mergeTypeText: string
  contactUserList: SurveyContact[]
  channels: VoteChannel[]
  schedule: string
}

export const kinds = ['', '满意度调查', '意见征询', '需求摸底', '信息登记']

const person = { name: '沈嘉宁', phone: '13800000001' }

export function newSurvey(given: Pick<Survey, 'code' | 'title' | 'communityId' | 'startDate' | 'endDate'> & Partial<Survey>): Survey {
  const useParticipantFlag = given.useParticipantFlag ?? false
  return {
    type: 2,
    published: true,
    useParticipantFlag,
    addrIds: useParticipantFlag && given.communityId ? [given.communityId] : [],
    image: demoFile('demo-community.svg'),
    description: '您的意见会汇总成报告，在小区公告栏公示。填写约需三分钟。',
    scopeDescription: useParticipantFlag ? '本小区全体业主' : '业主、家庭成员和租户',
    mergeTypeText: '同一业主名下多套房屋合并为一份，面积累计',
    contactUserList: [person],
    channels: [1, 2, 3],
    schedule: '',
    ...given,
  }
}

/** Returns the status of a survey: 1 not published, 5 not begun, 6 running, 7 ended. */
export function statusOf(survey: Survey): number {
  if (!survey.published) return 1
  if (isRunning(survey)) return 6
  return now() < survey.startDate ? 5 : 7
}
