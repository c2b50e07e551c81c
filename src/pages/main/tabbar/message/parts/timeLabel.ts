import dayjs from 'dayjs'

const justNowMs = 5 * 60_000

/** Returns a short time for a message: "刚刚", "14:05", "昨天", "前天" or "26/3/8". */
export function calTimeFormat(executeTime: string | undefined, now: Date = new Date()): string {
  if (!executeTime) return ''
  const issued = dayjs(executeTime)
  if (!issued.isValid()) return executeTime
  if (dayjs(now).diff(issued) < justNowMs) return '刚刚'
  const days = dayjs(now).startOf('day').diff(issued.startOf('day'), 'day')
  if (days === 0) return issued.format('HH:mm')
  return { 1: '昨天', 2: '前天' }[days] ?? issued.format('YY/M/D')
}
