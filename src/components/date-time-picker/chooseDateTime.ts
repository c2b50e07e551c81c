import { openPopup } from '@/runtime'
import type { TimeFormat, TimeKind } from './timeWheels'

export interface TimeOptions {
  /** Of the value and of the answer; "YYYY-MM-DD HH:mm" unless said. */
  format?: TimeFormat
  /** Kind of time that the page asks for; left out for filters, and where a time may lie anywhere. */
  kind?: TimeKind
  /** Start of the period whose end is chosen: an end that is empty or lies before the start opens there. */
  start?: string | null
  /** A wheel for seconds also where the format has none. */
  seconds?: boolean
  /** 10: only every tenth minute and that of the value. Without a value the wheels start at the next tenth minute. */
  minuteStep?: number
  title?: string
  /** Of the button that takes the time; "确认" unless said. */
  confirmText?: string
  /** false: only its buttons close it. */
  closeOutside?: boolean
  /** "重置" stands in place of "取消", and answers an empty text. */
  reset?: boolean
  /** Why a time can't be taken: it is told, and the wheels stay open for another one. */
  refuse?: (time: string) => string | false | undefined
  /** The bounds of what can be chosen, in the format of the value; both are included. */
  earliest?: string
  latest?: string
}

/** Wheels that open at the value, at the start of its period, or at the present time. undefined: nothing was chosen. */
export const chooseDateTime = (value: string | null | undefined, options: TimeOptions = {}) =>
  openPopup(() => import('./date-time-picker.vue'), { value, ...options }, undefined)
