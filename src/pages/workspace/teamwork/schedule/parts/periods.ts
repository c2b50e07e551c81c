import dayjs from 'dayjs'
import type { Days } from '@/components/days-picker/chooseDays'

/** Ends with today. "自定义" names its days itself. */
const starts = {
  月: () => dayjs().subtract(1, 'month'),
  周: () => dayjs().subtract(7, 'day'),
  今天: () => dayjs(),
}

export const ownPeriod = '自定义'
export const periods = [...Object.keys(starts), ownPeriod]

/** undefined for the period that the user chooses. */
export function daysOf(period: string): Days | undefined {
  const start = starts[period as keyof typeof starts]
  return start && [start().format('YYYY-MM-DD'), dayjs().format('YYYY-MM-DD')]
}
