import dayjs from 'dayjs'

const textOf = (day: dayjs.Dayjs) => day.format('YYYY-MM-DD')
export const today = () => textOf(dayjs())

/** Returns the seven days of a week, from its Monday on. */
export function weekOf(day: string): string[] {
  const monday = dayjs(day).subtract((dayjs(day).day() + 6) % 7, 'day')
  return Array.from({ length: 7 }, (_, days) => textOf(monday.add(days, 'day')))
}

export const weekAfter = (day: string, weeks: number) => weekOf(textOf(dayjs(day).add(weeks * 7, 'day')))

/** Returns the first second of the first day and the last second of the last day. */
export const wholeDays = (first: string, last: string) => ({ startDate: `${first} 00:00:00`, endDate: `${last} 23:59:59` })
