import { copy, same } from './copy'
import { type Change, useChange } from './useChange'

/**
 * For a list on which one record after another is changed: a tap while it is still old loads it, and then goes on to its question.
 * Only a second tap for what has just been done ends there.
 */
export function useChangesInTurn() {
  const { change, lock } = useChange()
  let latest: unknown

  return async <Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found> & { about: string }): Promise<boolean> => {
    const wanted = copy([options.about, options.send])
    if (lock.isStale) {
      await lock.catchUp()
      if (same(wanted, latest)) return false
    }
    const isDone = await change(options)
    if (isDone) latest = wanted
    return isDone
  }
}
