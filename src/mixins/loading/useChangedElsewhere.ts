import { events, onEvent } from '@/runtime'

/**
 * Notes when `event` tells that the record may have changed. From then on `isOutdated` returns true, until `taken` is called: call
 * `taken` when the record has loaded again.
 */
export function useChangedElsewhere(event: string) {
  let hasChanged = false
  onEvent(event, () => void (hasChanged = true))
  const taken = () => void (hasChanged = false)
  /**
   * Call if the server refuses the record, for instance because it was deleted. Emits `event`, so that lists that still show the
   * record load again. Afterwards `isOutdated` returns false.
   */
  function refused() {
    events.emit(event)
    taken()
  }
  return { isOutdated: () => hasChanged, taken, refused }
}
