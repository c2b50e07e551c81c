import dayjs from 'dayjs'
import type { ScheduleDay, ScheduleEntry } from '@/common/api/schedules'

export const dayHeading = ({ day, workScheduleList }: ScheduleDay, today: string) =>
  `${day === today ? '今日安排' : dayjs(day).format('M月D日')}(${workScheduleList?.length ?? 0})`

/** Returns whether a schedule is over. A schedule for the whole day ends with the day under which it is listed. */
export function isOver({ endDateValue, allDayFlag }: Pick<ScheduleEntry, 'endDateValue' | 'allDayFlag'>, day: string): boolean {
  const now = dayjs()
  return now.isAfter(endDateValue) || (allDayFlag === 1 && now.isAfter(`${day} 23:59:59`))
}
