import { copy, same } from './copy'
import type { LookUp } from './sendOnce'
import { useNewRecords } from './useNewRecords'

/** null, undefined, "" and an empty list all mean that nothing is there; servers answer 3 for "3". */
const alike = (one: unknown, other: unknown) => textOf(one) === textOf(other)
const textOf = (value: unknown) => (typeof value === 'object' && value && !same(value, []) ? JSON.stringify(value) : String(value ?? ''))

/** Whether a record of the server is what was sent, as far as it tells. */
export const agrees = (record: object, sent: object): boolean =>
  Object.entries(sent).every(([field, value]) => !(field in record) || alike(record[field as keyof typeof record], value))

export interface ListLookUp<Sent, Entry> extends LookUp<Sent, Entry> {
  /** The user has seen them before sending anew: they are not what comes of it. */
  leaveOut(entries: Entry[]): void
}

/**
 * For the `creates` of a change whose record shows on a list: the one that has come since the page opened and agrees with what
 * was sent in every field. `isSame` where the list names its fields otherwise.
 */
export function useLookUp<Entry extends object, Sent extends object>(
  ask: () => Promise<Entry[]>,
  codeOf: (entry: Entry) => string,
  isSame: (entry: Entry, sent: Sent) => boolean = agrees,
): ListLookUp<Sent, Entry> {
  const newRecords = useNewRecords(ask, codeOf)
  /** By their codes, what the records came of. The list may not tell what was added since: then they are not taken for that. */
  const cameOf = new Map<string, Sent>()
  const isOfAnother = (entry: Entry, sent: Sent) => {
    const earlier = cameOf.get(codeOf(entry))
    return earlier !== undefined && !same(earlier, sent) && isSame(entry, earlier)
  }
  const leftOut = new Set<string>()

  async function lookUp(sent: Sent) {
    const record = (await newRecords()).find((entry) => !leftOut.has(codeOf(entry)) && isSame(entry, sent) && !isOfAnother(entry, sent))
    if (record) cameOf.set(codeOf(record), copy(sent))
    return record
  }
  return Object.assign(lookUp, { leaveOut: (entries: Entry[]) => entries.forEach((entry) => leftOut.add(codeOf(entry))) })
}
