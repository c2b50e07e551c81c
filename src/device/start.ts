import { pressBackKey, setAppInFront } from '@/runtime'
import { quitApp } from './app'
import { touchWithMouse } from './browser/mouseFinger'
import { phone, showPhone } from './browser/phone'
import { deviceFacts, setDeviceFacts } from './deviceFacts'
import { goBackBySwipe } from './edgeSwipe'
import { askForPrivacy, privacyAgreed } from './privacy'
import { inShell, shellPlugins } from './shell/bridge'

/** To be awaited once, before the app is created: afterwards the phone's facts are known without asking. */
export async function startDevice(): Promise<void> {
  document.addEventListener('visibilitychange', () => setAppInFront(!document.hidden && !phone.away))
  if (inShell) {
    const [{ App }, { readShellFacts }] = await Promise.all([shellPlugins(), import('./shell/facts')])
    setDeviceFacts(await readShellFacts())
    void App.addListener('backButton', () => void pressBackKey())
  } else {
    showPhone()
    touchWithMouse()
  }
  if (deviceFacts().platform === 'ios') goBackBySwipe()
  if (privacyAgreed()) return
  await askForPrivacy()
  if (privacyAgreed()) return
  quitApp()
  // A browser can't end the app: it stays where it is, before its first page.
  await new Promise(() => undefined)
}
