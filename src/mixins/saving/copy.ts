/** Records travel as JSON: what JSON can't say is no part of them. */
export const copy = <Value>(value: Value): Value => (value === undefined ? value : JSON.parse(JSON.stringify(value)))
/** "", null and what is missing all mean that nothing is there. */
export const textOf = (value: unknown) => JSON.stringify(value, (_, part) => (part === '' || part === null ? undefined : part))
export const same = (one: unknown, other: unknown) => textOf(one) === textOf(other)

/** The same, where an empty list means nothing, too, and servers answer 3 for "3". */
export const alike = (one: unknown, other: unknown) => plainText(one) === plainText(other)
const plainText = (value: unknown) => (typeof value === 'object' && value && !same(value, []) ? textOf(value) : String(value ?? ''))

const sortFields = (record: object): object =>
  Object.assign(
    {},
    ...Object.entries(record)
      .sort()
      .map(([field, value]) => ({ [field]: value })),
  )

/**
 * Text of what a record shows. Equal for values that look alike in a form: a list after one of its entries was removed and added
 * again, a switch that is off and one that was never set, 3 and "3".
 */
export const shownText = (value: unknown): string | undefined =>
  JSON.stringify(value, (_, part: unknown) => {
    if (Array.isArray(part)) return part.length ? part.map(shownText).sort() : undefined
    // A picker may build its entries with the fields in another order than the server.
    if (typeof part === 'object' && part) return sortFields(part)
    return part === '' || part === null || part === false ? undefined : typeof part === 'number' ? String(part) : part
  })
