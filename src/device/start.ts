import { pressBackKey, setAppInFront } from '@/runtime'
import { quitApp } from './app'
import { touchWithMouse } from './browser/mouseFinger'
import { phone, showPhone } from './browser/phone'
import { deviceFacts, setDeviceFacts } from './deviceFacts'
import { countDoubleTaps } from './doubleTap'
import { goBackBySwipe } from './edgeSwipe'
import { askForPrivacy, privacyAgreed } from './privacy'
import { inShell, listenToPlugin } from './shell/bridge'

/** Prepares the phone. Await once, before the app is created: afterwards the facts about the phone are known without waiting. */
export async function startDevice(): Promise<void> {
  document.addEventListener('visibilitychange', () => setAppInFront(!document.hidden && !phone.away))
  if (inShell) {
    setDeviceFacts(await (await import('./shell/facts')).readShellFacts())
    listenToPlugin(({ App }) => App.addListener('backButton', () => void pressBackKey()))
  } else {
    showPhone()
    touchWithMouse()
  }
  if (deviceFacts().platform === 'ios') {
    goBackBySwipe()
    countDoubleTaps()
  }
  if (!privacyAgreed()) await askForPrivacy()
  if (!privacyAgreed()) {
    quitApp()
    // A browser can't end the app, so the app waits here for ever, before its first page.
    await new Promise(() => undefined)
  }
  if (inShell) setDeviceFacts({ ...deviceFacts(), ...(await (await import('./shell/facts')).readPrivateFacts()) })
}
