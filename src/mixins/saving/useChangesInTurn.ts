import { type Change, useChange } from './useChange'

/**
 * For a list on which one record after another is changed: a tap while it is still old loads it, and then goes on to its question.
 * Only a second tap for what has just been done ends there.
 */
export function useChangesInTurn() {
  const { change, lock } = useChange()
  let latest: string | undefined

  return async <Sent, Answer, Found = Answer>(options: Change<Sent, Answer, Found> & { about: string }): Promise<boolean> => {
    if (lock.isStale) {
      await lock.catchUp()
      if (options.about === latest) return false
    }
    const isDone = await change(options)
    if (isDone) latest = options.about
    return isDone
  }
}
