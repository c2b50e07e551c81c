import dayjs from 'dayjs'

const pattern = 'YYYY-MM-DD HH:mm:ss'

/** "2025-03-08 14:30:00", counted from today: `day(1, '14:30')` is tomorrow afternoon. */
export const day = (days: number, time = '09:00') => `${date(days)} ${time}${time.length === 5 ? ':00' : ''}`

/** "2025-03-08", counted from today. */
export const date = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(pattern)
export const hoursFromNow = (hours: number) => dayjs().add(hours, 'hour').format(pattern)
export const now = () => dayjs().format(pattern)
