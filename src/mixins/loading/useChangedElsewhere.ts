import { events, onEvent } from '@/runtime'

/** For a load whose record other pages change, and say so by this event: `isOutdated` until it has come again, which `taken` is told. */
export function useChangedElsewhere(event: string) {
  let hasChanged = false
  onEvent(event, () => void (hasChanged = true))
  const taken = () => void (hasChanged = false)
  /** The server answers without the record: the lists that name it are out of date, but here nothing has changed. */
  function refused() {
    events.emit(event)
    taken()
  }
  return { isOutdated: () => hasChanged, taken, refused }
}
