import { openPopup } from '@/runtime'

/** A calendar that opens at a day and offers those between two others, all "YYYY-MM-DD". undefined: nothing was chosen. */
export const chooseDay = (day: string, between: [first: string, last: string], title?: string) =>
  openPopup(() => import('./day-picker.vue'), { day, between, title }, undefined)
