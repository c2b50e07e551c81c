import { openPopup } from '@/runtime'

/** First and last day, "YYYY-MM-DD"; both may be the same. */
export type Days = [first: string, last: string]

/** A calendar that opens at these days. undefined: nothing was chosen. */
export const chooseDays = (days: [first?: string | null, last?: string | null]) =>
  openPopup(() => import('./days-picker.vue'), { days }, undefined)
