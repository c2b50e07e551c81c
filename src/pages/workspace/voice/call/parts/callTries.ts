/** Time in ms for which a call without a response may still be running: no phone rings longer. Later taps start another call. */
const lasts = 60_000

/**
 * Assigns the `recordKey` of calls, by number. A tap soon after a lost response gets the same key, because the call may already be
 * running.
 */
export function createCallTries(/** Runs before a new call if a call to the number failed over a minute ago. */ ended: () => void) {
  const tries = new Map<string, { recordKey: string; lostAt?: number }>()
  let last = 0

  return {
    aboutOf(number: string): string {
      const known = tries.get(number)
      const isOver = known?.lostAt !== undefined && Date.now() - known.lostAt >= lasts
      if (known && !isOver) return known.recordKey
      if (isOver) ended()
      const recordKey = `call ${++last}`
      tries.set(number, { recordKey })
      return recordKey
    },
    lost: (number: string) => void (tries.get(number)!.lostAt = Date.now()),
  }
}
