import dayjs from 'dayjs'
import type { SupervisionItemOptions } from '@/common/api/supervision'
import type { TimeFormat } from '@/components/date-time-picker/timeWheels'
import type { FormProfile } from './formProfiles'

export const getDateFormat = ({ format }: SupervisionItemOptions) => (typeof format === 'string' && format.trim()) || 'YYYY-MM-DD HH:mm'

/**
 * Returns the format of the wheels on which the user chooses a time: a date, a time of day, or both. The field's own format decides
 * this. With `showTimeCounts`, the field's `showTime` decides about the time of day.
 */
export function wheelsFor(
  options: SupervisionItemOptions,
  { showTimeCounts, hoursByPattern }: Pick<FormProfile, 'showTimeCounts' | 'hoursByPattern'>,
): TimeFormat {
  const format = getDateFormat(options)
  let [hasDate, hasTime] = [/[YMD]/.test(format), /[Hms]/.test(format)]
  if (!hasDate && !hasTime)
    [hasDate, hasTime] = [
      options.showDate !== false || options.showTime === false,
      options.showTime !== false || options.showDate === false,
    ]
  if (showTimeCounts && typeof options.showTime === 'boolean') [hasDate, hasTime] = [hasDate || !options.showTime, options.showTime]
  if (!hasDate) return hoursByPattern && format.includes('s') ? 'HH:mm:ss' : 'HH:mm'
  if (!hasTime) return 'YYYY-MM-DD'
  return format.includes('s') ? 'YYYY-MM-DD HH:mm:ss' : 'YYYY-MM-DD HH:mm'
}

/** Returns a chosen time in the format in which the field stores it. */
export function formatDatetime(
  time: string,
  options: SupervisionItemOptions,
  { dateParts, hoursByPattern }: Pick<FormProfile, 'dateParts' | 'hoursByPattern'>,
): string {
  const isHours = /^\d+:/.test(time)
  if (isHours && !hoursByPattern) return time
  const moment = dayjs(isHours ? `2000-01-01 ${time}` : time)
  return getDateFormat(options).replace(dateParts, (part) => moment.format(part))
}
