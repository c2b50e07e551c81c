import type { Attempt, LookUp } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'

interface Answers<Sent, Written, Entry, Stored> {
  list: () => Promise<Entry[]>
  codeOf: (entry: Entry) => string
  /** Loads the values of a listed record. */
  read: (entry: Entry) => Promise<Stored | null | undefined>
  /** Converts the sent form to the data that the server receives. */
  write: (sent: Sent) => Promise<Written>
  isSame: (stored: Stored, written: Written) => boolean
}

/** Works like `useLookUp`, for records whose list doesn't contain their values: each new record is loaded by a request of its own. */
export function useAnswersLookUp<Sent, Written extends object, Entry, Stored>({
  list,
  codeOf,
  read,
  write,
  isSame,
}: Answers<Sent, Written, Entry, Stored>): LookUp<Sent, Entry> {
  let before: string[] | undefined
  async function readNew() {
    const entries = await list()
    const known = (before ??= entries.map(codeOf))
    return Promise.all(
      entries.map(async (entry) => {
        const isOld = known.includes(codeOf(entry))
        return { entry, isOld, stored: isOld ? undefined : await read(entry) }
      }),
    )
  }
  const lookUp = useLookUp(
    readNew,
    ({ entry }) => codeOf(entry),
    // An old entry, whose values aren't loaded, only gets here if it may be the sent record: the first load came too late, or failed.
    ({ isOld, stored }, written: Written) => isOld || (Boolean(stored) && isSame(stored!, written)),
  )

  const inWriting = new Map<Attempt<Sent>, Attempt<Written>>()
  async function written(attempt: Attempt<Sent>): Promise<Attempt<Written>> {
    const known = inWriting.get(attempt)
    if (known) return Object.assign(known, { isFollowed: attempt.isFollowed })
    const sent = await write(attempt.sent)
    const now = { ...attempt, typed: sent, sent, earlier: await Promise.all(attempt.earlier.map(written)) }
    inWriting.set(attempt, now)
    return now
  }

  return async (_sent, attempt) => {
    const now = await written(attempt)
    const found = await lookUp(now.sent, now)
    return found && found.entry
  }
}
