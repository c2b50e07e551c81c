import { onEvent } from '@/runtime'

/** For a load whose record other pages change, and say so by this event: `isOutdated` until it has come again, which `taken` is told. */
export function useChangedElsewhere(event: string) {
  let hasChanged = false
  onEvent(event, () => void (hasChanged = true))
  return { isOutdated: () => hasChanged, taken: () => void (hasChanged = false) }
}
