import { openPopup } from '@/runtime'

/** First and last day, "YYYY-MM-DD"; both may be the same. */
export type Days = [first: string, last: string]

interface DaysOptions {
  /** The last day that is offered, where it isn't a year from now. */
  until?: string
  /** What stands below the first and the last day. */
  words?: [first: string, last: string]
}

/** A calendar that opens at these days, and begins with today or the day `from`. undefined: nothing was chosen. */
export const chooseDays = (days: [first?: string | null, last?: string | null], from?: string, options: DaysOptions = {}) =>
  openPopup(() => import('./days-picker.vue'), { days, from, ...options }, undefined)
