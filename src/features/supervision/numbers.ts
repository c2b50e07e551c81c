import type { SupervisionItemOptions } from '@/common/api/supervision'
import { limitOf, settingIn, settingOf, textOf } from './storedText'

/** Returns the number of decimals; undefined: any number. */
const digitsOf = (options: SupervisionItemOptions) => {
  const digits = settingIn(options, 'precision')
  return digits !== undefined && digits >= 0 ? Math.floor(digits) : undefined
}

/**
 * Rounds a number to some decimals. Halves are rounded away from zero by the written digits: 1.005 becomes 1.01, though the computer
 * stores a little less than 1.005.
 */
function withDigits(number: number, digits: number): string {
  const movePoint = (value: number, places: number) => {
    const [figures, power] = String(value).split('e')
    return Number(`${figures}e${Number(power ?? 0) + places}`)
  }
  const units = Math.round(movePoint(Math.abs(number), digits))
  return `${number < 0 && units ? '-' : ''}${movePoint(units, -digits).toFixed(digits)}`
}

/** Removes everything from a typed text that a number field doesn't accept, such as letters or too many decimals. */
export function formatNumberInput(typed: unknown, options: SupervisionItemOptions): string {
  let text = textOf(typed)
    .replace(/[^\d.-]/g, '')
    .replace(/(?!^)-/g, '')
  if ((limitOf(options.min) ?? -1) >= 0) text = text.replace('-', '')
  const [whole = '', ...rest] = text.split('.')
  const digits = digitsOf(options)
  return rest.length && digits !== 0 ? `${whole}.${rest.join('').slice(0, digits)}` : whole
}

/** Returns the number to store, adjusted to the limits, steps and decimals of its field. Empty: the value isn't a number. */
export function normalizeNumberValue(value: unknown, options: SupervisionItemOptions): string {
  const text = textOf(value).trim()
  const typed = Number(text)
  if (!text || !Number.isFinite(typed)) return ''
  const [min, max, step, digits] = [limitOf(options.min), limitOf(options.max), settingOf(options.step), digitsOf(options)]
  const limited = (number: number) => Math.min(Math.max(number, min ?? -Infinity), max ?? Infinity)

  let number = limited(typed)
  if (step && step > 0) {
    const scale = 10 ** (digits ?? textOf(options.step).trim().split('.')[1]?.length ?? 0)
    const [from, by, to] = [min ?? 0, step, number].map((part) => Math.round(part * scale)) as [number, number, number]
    if (by > 0) number = limited((from + Math.round((to - from) / by) * by) / scale)
  }
  // Turns -0 into 0.
  return digits === undefined ? String(number || 0) : withDigits(number, digits)
}
