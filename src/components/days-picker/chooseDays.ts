import { openPopup } from '@/runtime'

/** First and last day, "YYYY-MM-DD"; both may be the same. */
export type Days = [first: string, last: string]

/** A calendar that opens at these days, and begins with today or the day `from`. undefined: nothing was chosen. */
export const chooseDays = (days: [first?: string | null, last?: string | null], from?: string) =>
  openPopup(() => import('./days-picker.vue'), { days, from }, undefined)
