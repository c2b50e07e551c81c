import { alike } from '@/common/utils/copy'
import { type Attempt, cannotTell, type LookUp, mayBeCorrected } from './attempts'
import { useNewRecords } from './useNewRecords'

/** Returns whether a record agrees with the sent data in all fields that the server returns. */
export const agrees = (record: object, sent: object): boolean =>
  Object.entries(sent).every(([field, value]) => !(field in record) || alike(record[field as keyof typeof record], value))

export interface ListLookUp<Sent, Entry> extends LookUp<Sent, Entry> {
  /** Excludes entries that the user saw before entering the same content again: the user means a further record. */
  leaveOut(entries: Entry[]): void
}

/**
 * Returns the `findOutcome` of a change whose record shows on a list: finds the entry that is new since the form opened and agrees
 * with the sent data in every field that the list shows. `isSame` compares an entry with the sent data if the list names its fields
 * differently.
 *
 * The look-up rejects with `cannotTell` in two cases:
 * - An entry agrees with the sent data, but the entries from before the first attempt are unknown (`useNewRecords`).
 * - No new entry agrees with the sent data, but the list has a new entry that agrees with none of the earlier attempts, either. This
 *   entry may be the sent record, edited by a colleague.
 */
export function useLookUp<Entry extends object, Sent extends object>(
  load: () => Promise<Entry[] | null | undefined>,
  codeOf: (entry: Entry) => string,
  isSame: (entry: Entry, sent: Sent) => boolean = agrees,
): ListLookUp<Sent, Entry> {
  const newRecords = useNewRecords(load, codeOf)
  /** Attempts that created the entries, by the code of the entry. */
  const cameOf = new Map<string, Attempt<Sent>>()
  const leftOut = new Set<string>()

  async function lookUp(sent: Sent, attempt: Attempt<Sent>) {
    const mayCount = (entry: Entry) => !leftOut.has(codeOf(entry))
    const records = (await newRecords(attempt, (entry) => mayCount(entry) && isSame(entry, sent))).filter(mayCount)
    /**
     * Returns whether this attempt may have created the entry. Returns false if the entry was already found for another attempt and
     * still agrees with that one: the list may not show the field in which the two attempts differ.
     */
    function isOwn(entry: Entry) {
      const known = cameOf.get(codeOf(entry))
      return isSame(entry, sent) && (!known || known === attempt || !isSame(entry, known.sent))
    }
    const isExplained = (entry: Entry) =>
      [cameOf.get(codeOf(entry)), ...attempt.earlier].some((other) => other && isSame(entry, other.sent))
    const record = records.find(isOwn)
    if (record) cameOf.set(codeOf(record), attempt)
    if (!record && !records.every(isExplained)) throw cannotTell
    if (!record && attempt.isCorrection && records.some((entry) => isSame(entry, sent))) throw mayBeCorrected
    return record
  }
  return Object.assign(lookUp, { leaveOut: (entries: Entry[]) => entries.forEach((entry) => leftOut.add(codeOf(entry))) })
}
