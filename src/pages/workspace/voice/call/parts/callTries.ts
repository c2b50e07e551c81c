/** Nobody waits longer for a phone to ring: a later tap wants another call. */
const lasts = 60_000

/** For the `about` of calls to several numbers. A tap soon after a lost answer means the call that may be under way. */
export function createCallTries(/** A call whose answer got lost is over. */ ended: () => void) {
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
