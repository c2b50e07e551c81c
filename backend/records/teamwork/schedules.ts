import dayjs from 'dayjs'
import type { RepeatRule, ScheduleType, SeriesPart } from '@/common/api/schedules'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { collection } from '../../collection'
import { fail } from '../../service'
import { date } from '../../time'
import type { User } from '../account/users'
import { maySee, type Scope } from './nodeContents'
import { staffRefs } from './staffTags'

export interface Schedule {
  code: string
  /** Code of the series, if a repeat rule has made the schedule. */
  seriesCode?: string
  title: string
  place: string
  memberList: MemberRef[]
  /** Time to the minute. */
  startDate: string
  endDate: string
  isAllDay?: boolean
  desc: string
  type: number
  creatorCode: string
  scope: Scope
  /** Codes of the project steps for which the schedule is made. */
  nodeCodes: string[]
}

export const scheduleTypes: ScheduleType[] = ['会议', '外勤', '上门', '培训', '值班'].map((desc, index) => ({ value: index + 1, desc }))

const titles: [title: string, type: number, place: string][] = [
  ['业主大会筹备组例会', 1, '湖墅南路社区服务中心二楼议事厅'],
  ['公告张贴情况复查', 2, '锦绣江南花园三期'],
  ['上门收票（3 幢、5 幢未投票 42 户）', 3, '锦绣江南花园三期 3 幢门厅集合'],
  ['新员工带看与礼仪培训', 4, '运营中心三楼培训室'],
  ['消防通道巡查及维保单位约谈', 2, '桂语听澜轩（一期）东门岗亭'],
]

export const schedules = collection<Schedule>(() => {
  const people = staffRefs()
  const [chief] = people
  let count = 1000
  const schedule = (day: string, start: string, end: string, kind: number, given: Partial<Schedule> = {}): Schedule => {
    const [title, type, place] = titles[kind]
    return {
      code: `RC${++count}`,
      title,
      type,
      place,
      desc: '',
      creatorCode: 'OP1001',
      nodeCodes: [],
      memberList: [chief!, ...people.slice(7 + kind, 8 + kind * 2)],
      startDate: `${day} ${start}`,
      endDate: `${day} ${end}`,
      scope: { type: 1, tagCodes: [], userList: [] },
      ...given,
    }
  }
  const monday = dayjs(date(0)).subtract((dayjs(date(0)).day() + 6) % 7, 'day')
  const dayOf = (days: number) => monday.add(days, 'day').format('YYYY-MM-DD')
  // The day before today has no schedules. On a Monday, the day after today has none instead.
  const today = date(0)
  const free = today === dayOf(0) ? dayOf(1) : dayjs(today).subtract(1, 'day').format('YYYY-MM-DD')
  const ofToday = [
    schedule(today, '08:30', '09:00', 1, { nodeCodes: ['XM2001-2-1'] }),
    schedule(today, '00:00', '23:59', 2, { isAllDay: true, nodeCodes: ['XM2001-3-2'] }),
    schedule(today, '00:10', '00:40', 0, { memberList: people.slice(0, 4) }),
    schedule(today, '14:00', '17:30', 4, { creatorCode: 'OP1006', memberList: [chief!, people[9]] }),
    schedule(today, '19:00', '20:30', 3, { seriesCode: 'XL01' }),
  ]
  const others = Array.from({ length: 35 }, (_, index) => dayOf(index - 14)).filter((day) => day !== today && day !== free)
  return [
    ...ofToday,
    ...others.map((day, index) => schedule(day, ['09:00', '10:20', '14:00'][index % 3], ['11:30', '12:00', '16:40'][index % 3], index % 5)),
    // The series goes on for nine weeks, each week at the same time.
    ...Array.from({ length: 9 }, (_, index) =>
      schedule(
        dayjs(today)
          .add(7 * (index + 1), 'day')
          .format('YYYY-MM-DD'),
        '19:00',
        '20:30',
        3,
        { seriesCode: 'XL01' },
      ),
    ),
    // Schedules of the weeks before. Cars were taken for most of these schedules.
    ...Array.from({ length: 42 }, (_, index) =>
      schedule(dayOf(-15 - index), '08:30', ['11:20', '16:50', '13:40', '17:30'][index % 4], index % 5, {
        nodeCodes: [`XM${2001 + (index % 6)}-1-1`],
      }),
    ),
  ]
})

export const scheduleByCode = (code: unknown) => schedules.find((schedule) => schedule.code === code) ?? fail('日程不存在或已删除')

export const isAttendedBy = ({ memberList }: Schedule, { phone }: User) => memberList.some((member) => member.phone === phone)

/** Returns true if the user may see a schedule. People who take part always may, whatever the scope says. */
export const isSeenBy = (schedule: Schedule, user: User) =>
  isAttendedBy(schedule, user) || maySee({ scope: schedule.scope, authorCode: schedule.creatorCode }, user)

/** Returns a schedule. Fails if the schedule is hidden from this user. */
export function seenSchedule(user: User, code: unknown): Schedule {
  const schedule = scheduleByCode(code)
  return isSeenBy(schedule, user) ? schedule : fail('该日程未对您公开')
}

const isFirst = ({ startDate }: Schedule, other: Schedule) => other.startDate >= startDate

/** Returns the schedules to which a change applies: only this schedule, also the later ones of its series, or the whole series. */
export function partOfSeries(schedule: Schedule, part: SeriesPart | undefined): Schedule[] {
  if (!schedule.seriesCode || !part || part === 1) return [schedule]
  return schedules.filter((other) => other.seriesCode === schedule.seriesCode && (part === 3 || isFirst(schedule, other)))
}

/** A repeat rule without an end makes schedules up to this number of days after the first day. */
const year = 365

/** Returns the days, from `first` on, on which a repeated schedule takes place. */
export function repeatedDays(first: string, { repeatType, repeatFrequency, repeatValueList, endRepeatDate }: RepeatRule): string[] {
  const start = dayjs(first.slice(0, 10))
  const weekOf = (day: dayjs.Dayjs) => day.subtract((day.day() + 6) % 7, 'day')
  const every = Math.max(1, repeatFrequency)
  const holds = (day: dayjs.Dayjs): boolean => {
    const weekday = day.day() || 7
    if (repeatType === 1) return day.diff(start, 'day') % every === 0
    if (repeatType === 2) return repeatValueList.includes(weekday) && weekOf(day).diff(weekOf(start), 'week') % every === 0
    if (repeatType === 3)
      return repeatValueList.includes(day.date()) && day.startOf('month').diff(start.startOf('month'), 'month') % every === 0
    if (repeatType === 4) return day.format('MM-DD') === start.format('MM-DD') && (day.year() - start.year()) % every === 0
    return weekday <= 5
  }
  const length = endRepeatDate ? dayjs(endRepeatDate.slice(0, 10)).diff(start, 'day') : year
  const days = Array.from({ length: Math.max(0, length + 1) }, (_, index) => start.add(index, 'day')).filter(holds)
  return days.map((day) => day.format('YYYY-MM-DD'))
}
