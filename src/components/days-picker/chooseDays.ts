import { openPopup } from '@/runtime'

/** First and last day, "YYYY-MM-DD"; both may be the same. */
export type Days = [first: string, last: string]

interface DaysOptions {
  /** Last day that is offered, unless `days` end later; by default a year from now. */
  until?: string
  /** Labels of the first and the last day; by default "开始" and "结束". */
  words?: [first: string, last: string]
}

/**
 * Lets the user choose a period, on a calendar that opens at `days`. The calendar begins with the day `from`, by default today, or
 * earlier if `days` begin earlier. undefined: nothing was chosen.
 */
export const chooseDays = (days: [first?: string | null, last?: string | null], from?: string, options: DaysOptions = {}) =>
  openPopup(() => import('./days-picker.vue'), { days, from, ...options }, undefined)
