import { onUnhandledBackKey } from '@/runtime'
import { BACK_KEY, phoneEvents } from './browser/phone'
import { inShell } from './shell/bridge'

interface HardwareKeyEvent {
  keyCode: number
}

/**
 * Calls `handler` for each press of a hardware key that types no character. Presses of the back key count only if the page runtime
 * doesn't handle them. Returns a function that removes the handler.
 */
export function onHardwareKey(handler: (event: HardwareKeyEvent) => void): () => void {
  const stopBackKey = onUnhandledBackKey(() => handler({ keyCode: BACK_KEY }))
  if (!inShell) {
    phoneEvents.on('key', handler)
    return () => {
      stopBackKey()
      phoneEvents.off('key', handler)
    }
  }
  // The Android package reports each key that types no character, with Android's key numbers. The back key is left out here, because
  // `onUnhandledBackKey` reports the presses that count.
  const pass = (event: Event) => {
    const { keyCode } = event as Event & HardwareKeyEvent
    if (keyCode !== BACK_KEY) handler({ keyCode })
  }
  addEventListener('hardwarekey', pass)
  return () => {
    stopBackKey()
    removeEventListener('hardwarekey', pass)
  }
}
