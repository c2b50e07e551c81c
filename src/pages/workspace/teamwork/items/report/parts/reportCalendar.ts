import dayjs from 'dayjs'
import type { ReportDayMark } from '@/common/api/projectReports'

export interface DayCell {
  date: number
  isToday: boolean
  hasReport: boolean
  code?: string
  /** Shows the day in a pale colour: a future day, or a past day without a report. */
  reduceOpacity: boolean
}

/** Returns the weeks of a month ("2025-03"), beginning with Sunday. Days of other months are undefined. */
export function weeksOf(month: string, today: string, marks: ReportDayMark[]): (DayCell | undefined)[][] {
  const first = dayjs(`${month}-01`)
  const cells: (DayCell | undefined)[] = Array.from({ length: first.day() })
  for (let date = 1; date <= first.daysInMonth(); date++) {
    const day = `${month}-${String(date).padStart(2, '0')}`
    const mark = marks.find(({ monthDay, hasReportFlag }) => monthDay === date && hasReportFlag)
    cells.push({
      date,
      isToday: day === today,
      hasReport: !!mark,
      code: mark?.code,
      reduceOpacity: day > today || (!mark && day !== today),
    })
  }
  return Array.from({ length: Math.ceil(cells.length / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_day, place) => cells[week * 7 + place]),
  )
}

/**
 * Returns two weeks for the folded calendar: the week of today and the next week. If today is in the last week, the last two weeks; if
 * today is in another month, the first two weeks.
 */
export function weeksInShort(weeks: ReturnType<typeof weeksOf>): typeof weeks {
  const ofToday = Math.max(
    0,
    weeks.findIndex((week) => week.some((cell) => cell?.isToday)),
  )
  const start = Math.max(0, Math.min(ofToday, weeks.length - 2))
  return weeks.slice(start, start + 2)
}
