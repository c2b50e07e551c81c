import dayjs from 'dayjs'

const pattern = 'YYYY-MM-DD HH:mm:ss'

/** Returns a time counted from today, as "2025-03-08 14:30:00". `day(1, '14:30')` is tomorrow afternoon. */
export const day = (days: number, time = '09:00') => `${date(days)} ${time}${time.length === 5 ? ':00' : ''}`

let today = 0
/** Dates counted from `today`. The demo records ask for the same few dates thousands of times. */
let dates: Record<number, string> = {}

/** Returns a date counted from today, as "2025-03-08". */
export function date(days: number): string {
  const midnight = new Date().setHours(0, 0, 0, 0)
  if (midnight !== today) dates = {}
  today = midnight
  return (dates[days] ??= dayjs().add(days, 'day').format('YYYY-MM-DD'))
}

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(pattern)
export const hoursFromNow = (hours: number) => dayjs().add(hours, 'hour').format(pattern)
export const now = () => dayjs().format(pattern)

/** Returns the minutes between two times, rounded up. */
export const minutesBetween = (start: string, end: string) => Math.ceil(dayjs(end).diff(start, 'minute', true))

/**
 * Returns a time of today that has already passed. A time that still lies ahead moves into the hours since midnight, or since `after`;
 * several such times stay in their order.
 */
export function earlierToday(time: string, after?: string): string {
  const asked = dayjs(`${date(0)} ${time}`)
  if (asked.isBefore(dayjs().subtract(5, 'minute'))) return asked.format(pattern)
  const midnight = dayjs().startOf('day')
  const share = asked.diff(midnight) / 86_400_000
  const start = after ? dayjs(after) : midnight
  return start.add(dayjs().diff(start) * share, 'millisecond').format(pattern)
}
