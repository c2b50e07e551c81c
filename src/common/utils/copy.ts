import { sortFields } from '@/device/sortFields'

/** Copies a value through JSON, the format in which records travel. Fields that hold a function are dropped. */
export const copy = <Value>(value: Value): Value => (value === undefined ? value : JSON.parse(JSON.stringify(value)))
/** Returns a text for comparisons that ignore nothing but the order of fields. */
export const exactText = (value: unknown) =>
  JSON.stringify(value, (_, part: unknown) => (typeof part === 'object' && part && !Array.isArray(part) ? sortFields(part) : part))
/** Returns a text for comparisons, in which "", null and a missing field all mean "no value". */
export const comparedText = (value: unknown) => JSON.stringify(value, (_, part) => (part === '' || part === null ? undefined : part))
export const same = (one: unknown, other: unknown) => comparedText(one) === comparedText(other)

/**
 * Compares two values loosely: 3 equals "3", because some servers answer 3 for "3", and an empty list means "no value", like "" and
 * null. Values inside an object or a list are compared as strictly as by `same`.
 */
export const alike = (one: unknown, other: unknown) => plainText(one) === plainText(other)
/** Returns the text by which `alike` compares a value. */
export const plainText = (value: unknown) =>
  typeof value === 'object' && value && !same(value, []) ? comparedText(value) : String(value ?? '')

/**
 * Returns a text for comparisons of what a form shows. The text is the same for values that look alike: a list after one of its
 * entries was removed and added again, a switch that is off and one that was never set, 3 and "3". `withBlanks` false: a list of
 * nothing but blank entries counts as empty.
 */
export const shownText = (value: unknown, withBlanks = true): string | undefined =>
  JSON.stringify(value, (_, part: unknown) => {
    if (Array.isArray(part)) {
      const entries = part.map((entry) => shownText(entry, withBlanks))
      return entries.some((text) => withBlanks || (text && text !== '{}')) ? entries.sort() : undefined
    }
    // A picker may build its entries with the fields in another order than the server.
    if (typeof part === 'object' && part) return sortFields(part)
    return part === '' || part === null || part === false ? undefined : typeof part === 'number' ? String(part) : part
  })
