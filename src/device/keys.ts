import { onBackKeyLeft } from '@/runtime'
import { BACK_KEY, phoneEvents } from './browser/phone'
import { inShell, shellPlugins } from './shell/bridge'

export interface HardwareKeyEvent {
  keyCode: number
}

/** The back key arrives only when the page runtime leaves it alone. */
export function onHardwareKey(handler: (event: HardwareKeyEvent) => void): () => void {
  const stopBackKey = onBackKeyLeft(() => handler({ keyCode: BACK_KEY }))
  if (!inShell) {
    phoneEvents.on('key', handler)
    return () => {
      stopBackKey()
      phoneEvents.off('key', handler)
    }
  }
  const listening = shellPlugins().then(({ PhoneServices }) => PhoneServices.addListener('keydown', handler))
  return () => {
    stopBackKey()
    void listening.then((listener) => listener.remove())
  }
}
