import dayjs from 'dayjs'
import type { Days } from '@/components/days-picker/chooseDays'

/** First day of each preset period. All of them end today. The period "自定义" has no preset days. */
const starts = {
  月: () => dayjs().subtract(1, 'month'),
  周: () => dayjs().subtract(7, 'day'),
  今天: () => dayjs(),
}

export const ownPeriod = '自定义'
export const periods = [...Object.keys(starts), ownPeriod]

/** Returns the days of a preset period, or undefined for a custom period. */
export function daysOf(period: string): Days | undefined {
  const start = starts[period as keyof typeof starts]
  return start && [start().format('YYYY-MM-DD'), dayjs().format('YYYY-MM-DD')]
}
