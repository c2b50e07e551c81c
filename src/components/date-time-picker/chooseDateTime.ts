import { openPopup } from '@/runtime'
import type { TimeFormat, TimeKind } from './timeWheels'

export interface TimeOptions {
  /** Format of the value and of the result; by default "YYYY-MM-DD HH:mm". */
  format?: TimeFormat
  /** Kind of time for which the page asks. Leave it out for filters and other times that may lie anywhere. */
  kind?: TimeKind
  /**
   * Start of the period whose end is chosen. If the end is empty or lies before the start, the wheels open at the start, or at the
   * present time if the start was earlier today.
   */
  start?: string | null
  /** Adds a wheel for seconds, also if the format has none. */
  seconds?: boolean
  /**
   * Step between the offered minutes. 10: the wheels offer 00, 10, 20 … and the minute of the value. Without a value they open at the
   * next step.
   */
  minuteStep?: number
  title?: string
  /** Text of the confirm button; by default "确认". */
  confirmText?: string
  /** false: a tap beside the wheels leaves them open. */
  closeOutside?: boolean
  /** Replaces "取消" by "重置", which returns an empty text. */
  reset?: boolean
  /** Returns the reason why a time can't be chosen. The reason shows as a toast, and the wheels stay open. */
  refuse?: (time: string) => string | false | undefined
  /** First and last time that can be chosen, in the format of the value. */
  earliest?: string
  latest?: string
}

/**
 * Lets the user choose a time on wheels. They open at `value`, or else at `options.start` or the present time. Returns undefined if
 * the user chooses nothing.
 */
export const chooseDateTime = (value: string | null | undefined, options: TimeOptions = {}) =>
  openPopup(() => import('./date-time-picker.vue'), { value, ...options }, undefined)
