/** Time in ms after which a tap starts another call. No phone rings longer. */
const lasts = 60_000

/**
 * Returns the `recordKey` for calls to several numbers. A tap soon after a lost response belongs to the same call, which may already
 * be running.
 */
export function createCallTries(/** Called when a call without a response is over. */ ended: () => void) {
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
