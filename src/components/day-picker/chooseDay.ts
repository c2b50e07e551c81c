import { openPopup } from '@/runtime'

/**
 * Lets the user choose a day from the first to the last of `between`, on a calendar that opens at `day`. All days are written
 * "YYYY-MM-DD". undefined: nothing was chosen.
 */
export const chooseDay = (day: string, between: [first: string, last: string], title?: string) =>
  openPopup(() => import('./day-picker.vue'), { day, between, title }, undefined)
