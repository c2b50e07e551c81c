import { type Attempt, cannotTell, type LookUp, mayBeCorrected } from './attempts'
import { alike } from './copy'
import { useNewRecords } from './useNewRecords'

/** Whether a record of the server is what was sent, as far as it tells. */
export const agrees = (record: object, sent: object): boolean =>
  Object.entries(sent).every(([field, value]) => !(field in record) || alike(record[field as keyof typeof record], value))

export interface ListLookUp<Sent, Entry> extends LookUp<Sent, Entry> {
  /** The user has seen them before sending anew: they are not what comes of it. */
  leaveOut(entries: Entry[]): void
}

/**
 * For the `creates` of a change whose record shows on a list: the one that has come since the page opened and agrees with what
 * was sent in every field. `isSame` where the list names its fields otherwise. Where something new is there that none of the
 * attempts explains, somebody may have changed what came of them: nobody can tell.
 */
export function useLookUp<Entry extends object, Sent extends object>(
  load: () => Promise<Entry[] | null | undefined>,
  codeOf: (entry: Entry) => string,
  isSame: (entry: Entry, sent: Sent) => boolean = agrees,
): ListLookUp<Sent, Entry> {
  const newRecords = useNewRecords(load, codeOf)
  /** By their codes, what the records came of. */
  const cameOf = new Map<string, Attempt<Sent>>()
  const leftOut = new Set<string>()

  async function lookUp(sent: Sent, attempt: Attempt<Sent>) {
    const records = (await newRecords(attempt)).filter((entry) => !leftOut.has(codeOf(entry)))
    /** What came of another attempt stays that one's as long as it reads like that: the list may not tell what was changed since. */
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
