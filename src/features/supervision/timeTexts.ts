import dayjs from 'dayjs'
import { textOf } from './storedText'

/** Drops the fraction of a second from a local time such as "2024-06-01 09:07:00.0", which an iPhone can't read. */
const withoutFraction = (value: unknown) =>
  textOf(value)
    .trim()
    .replace(/(:\d\d)\.\d+$/, '$1')

/**
 * Converts a time from the server to ms since 1970. Servers send seconds or milliseconds since 1970, an ISO text, or a local day with
 * or without a time of day. With `lasting`, a day or a minute is read as its last second: "2026-12-31" becomes 23:59:59 on that day.
 * undefined: the time can't be read.
 */
export function readTime(value: unknown, { lasting = false } = {}): number | undefined {
  const text = withoutFraction(value)
  if (/^\d+$/.test(text)) return Number(text) > 1e12 ? Number(text) : Number(text) * 1000
  const exact = /[TZ]|[+-]\d\d:\d\d$/.test(text) ? Date.parse(text) : NaN
  if (!Number.isNaN(exact)) return exact
  let local = text
    .replace(/[-年月]/g, '/')
    .replace(/[T日]/, ' ')
    .replace(/z$/i, '')
    .trim()
  if (lasting && /^\d{4}\/\d\d?\/\d\d?$/.test(local)) local += ' 23:59:59'
  if (lasting && /^\S+ \d+:\d+$/.test(local)) local += ':59'
  // An iPhone can't read a month without a day, such as "2026/12".
  const time = Date.parse(local.replace(/^(\d{4}\/\d\d?)\/?$/, '$1/1'))
  return Number.isNaN(time) ? undefined : time
}

/** Reads a time in a format of digits alone, such as "YYYYMMDD", by the positions of the digits. */
function timeByPlaces(digits: string, format: string): string {
  const parts: Record<string, string> = {}
  format.replace(/YYYY|[YMDHms]{2}/g, (part, place: number) => (parts[part[0]] = digits.slice(place, place + part.length)))
  const { Y = '00', M = '01', D = '01', H = '00', m = '00', s = '00' } = parts
  return `${`20${Y}`.slice(-4)}-${M}-${D} ${H}:${m}:${s}`
}

/**
 * Converts a stored time to a text that can be edited, such as "2024-06-01" or "2024-06-01 09:07". Empty: the time can't be read.
 * `format`: the format of the field.
 */
export function plainTime(value: unknown, format = ''): string {
  const text = withoutFraction(value)
  if (/^\d{4}-\d\d-\d\d( [\d:]+)?$/.test(text)) return text
  if (/^[YMDHms]+$/.test(format) && /^\d+$/.test(text) && text.length === format.length) return timeByPlaces(text, format)
  const time = readTime(text)
  return time === undefined ? '' : dayjs(time).format(/:|^\d+$/.test(text) ? 'YYYY-MM-DD HH:mm' : 'YYYY-MM-DD')
}
