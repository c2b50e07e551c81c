import dayjs from 'dayjs'

const pattern = 'YYYY-MM-DD HH:mm:ss'

/** "2025-03-08 14:30:00", counted from today: `day(1, '14:30')` is tomorrow afternoon. */
export const day = (days: number, time = '09:00') => `${date(days)} ${time}${time.length === 5 ? ':00' : ''}`

/** "2025-03-08", counted from today. */
export const date = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(pattern)
export const hoursFromNow = (hours: number) => dayjs().add(hours, 'hour').format(pattern)
export const now = () => dayjs().format(pattern)

/** Whole minutes, the last one begun. */
export const minutesBetween = (start: string, end: string) => Math.ceil(dayjs(end).diff(start, 'minute', true))

/**
 * A time of today that has passed already, however early it is: what would still lie ahead
 * moves into the hours since midnight, in the same order, or into those since `after`, which it has to follow.
 */
export function earlierToday(time: string, after?: string): string {
  const asked = dayjs(`${date(0)} ${time}`)
  if (asked.isBefore(dayjs().subtract(5, 'minute'))) return asked.format(pattern)
  const midnight = dayjs().startOf('day')
  const share = asked.diff(midnight) / 86_400_000
  const start = after ? dayjs(after) : midnight
  return start.add(dayjs().diff(start) * share, 'millisecond').format(pattern)
}
