import dayjs from 'dayjs'
import type { VoteSubjectDetail } from '@/common/api/poll'
import { demoFile } from '../../files'
import { day, now } from '../../time'
import type { Household } from '../communities/households'

/** An activity in which owners are asked to take part, from one time to another. */
export interface Activity {
  code: string
  title: string
  communityId: number
  /** Addresses whose houses take part. */
  addrIds: number[]
  startDate: string
  endDate: string
}

type Told = 'image' | 'desc' | 'scopeDesc' | 'contactList' | 'mergeTypeText' | 'publishChannels' | 'twcSwitch' | 'schedule'

/** An owners' meeting. */
export interface Meeting extends Activity, Pick<VoteSubjectDetail, Told> {
  /** State before publication: 1 not yet published, 2 waits for its audit, 3 has passed the audit, 4 was refused. */
  draftStatus?: 1 | 2 | 3 | 4
  /** 1: all topics have the same voters; 2: each topic has its own voters; null: unknown. */
  electorRelateType: 1 | 2 | null
  /** Votes cast so far: a single entry for all topics, or an entry for each topic. */
  turnout: Turnout[]
}

/** A part of the voters: their number, and their area in m². */
export interface Share {
  rights: number
  area: number
}

export interface Turnout {
  title: string
  votes: number
  totalVotes: number
  area: number
  totalArea: number
  /** Voters who have joined without voting. `uncounted`: voters whose vote isn't counted yet. */
  joined: Share
  uncounted: Share
}

export const turnout = (title: string, votes: number, totalVotes: number, area: number, totalArea: number): Turnout => ({
  title,
  votes,
  totalVotes,
  area,
  totalArea,
  joined: { rights: few(votes, totalVotes - votes), area: few(area, totalArea - area) },
  uncounted: { rights: few(votes, votes), area: few(area, area) },
})

/** Returns a twentieth of the votes, but never more than `rest`. */
const few = (votes: number, rest: number) => Math.min(Math.round(votes / 20), rest)

const person = { contactName: '沈嘉宁', contactPhone: '13800000001' }

export function newMeeting(
  code: string,
  communityId: number,
  title: string,
  given: Pick<Meeting, 'endDate' | 'turnout'> & Partial<Meeting>,
): Meeting {
  return {
    code,
    communityId,
    title,
    addrIds: [communityId],
    startDate: day(-20, '09:00'),
    electorRelateType: given.turnout.length > 1 ? 2 : 1,
    image: demoFile('demo-community.svg'),
    desc: `本次会议就“${title}”征求全体业主意见，请在截止前完成投票。`,
    scopeDesc: '本小区全体业主',
    contactList: [person],
    mergeTypeText: '同一业主名下多套房屋合并为一票，面积累计',
    publishChannels: '网络投票、上门投票、电话投票',
    twcSwitch: true,
    schedule: null,
    ...given,
  }
}

export const takesPart = ({ path }: Household, { addrIds }: Pick<Activity, 'addrIds'>) => path.some((addrId) => addrIds.includes(addrId))

export const isRunning = ({ startDate, endDate }: Pick<Activity, 'startDate' | 'endDate'>) => startDate <= now() && now() < endDate

/** Texts of the numbers that `statusOf` returns. */
export const statusTexts = ['', '待发布', '待审核', '审核通过', '审核驳回', '未开始', '进行中', '已结束']

export function statusOf(meeting: Meeting): number {
  if (meeting.draftStatus) return meeting.draftStatus
  if (isRunning(meeting)) return 6
  return now() < meeting.startDate ? 5 : 7
}

/** Returns the time that is left: in hours if there are less than 48, else in days. */
export function timeLeft(endDate: string): { hours: number; days: number } {
  const hours = Math.max(0, dayjs(endDate).diff(dayjs(), 'hour'))
  return hours < 48 ? { hours, days: 0 } : { hours: 0, days: Math.floor(hours / 24) }
}
