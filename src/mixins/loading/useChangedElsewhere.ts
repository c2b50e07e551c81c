import { onEvent, useOnTop } from '@/runtime'

/**
 * For a load whose record other pages change, and say so by this event: `isOutdated` until it has come again, which `taken` is
 * told. What the page itself sends is a matter of its lock, since a refusal changes nothing.
 */
export function useChangedElsewhere(event: string) {
  const isOnTop = useOnTop()
  let hasChanged = false
  onEvent(event, () => void (hasChanged ||= !isOnTop()))
  return { isOutdated: () => hasChanged, taken: () => void (hasChanged = false) }
}
