import { openPopup } from '@/runtime'

/** First and last day, "YYYY-MM-DD"; both may be the same. */
export type Days = [first: string, last: string]

interface DaysOptions {
  /** Last day that is offered; by default a year from now. */
  until?: string
  /** Words below the first and the last day. */
  words?: [first: string, last: string]
}

/**
 * Lets the user choose a period, on a calendar that opens at `days` and begins with today or the day `from`. undefined: nothing was
 * chosen.
 */
export const chooseDays = (days: [first?: string | null, last?: string | null], from?: string, options: DaysOptions = {}) =>
  openPopup(() => import('./days-picker.vue'), { days, from, ...options }, undefined)
