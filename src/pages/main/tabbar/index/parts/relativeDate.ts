import dayjs from 'dayjs'

const names: Record<string, string> = { '-2': '前天', '-1': '昨天', '0': '今天', '1': '明天' }

/** Returns how far a date is from today, such as "明天" or "3天前". Beyond five days, returns month and day, such as "03-08". */
export function getFormatRelativeDate(date?: string): string {
  if (!date) return ''
  const days = dayjs(date).startOf('day').diff(dayjs().startOf('day'), 'day')
  if (days in names) return names[days]
  if (Math.abs(days) > 5 || Number.isNaN(days)) return date.slice(5, 10)
  return days > 0 ? `${days}天后` : `${-days}天前`
}
