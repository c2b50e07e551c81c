import { tellPhone } from './browser/phone'
import { deviceFacts } from './deviceFacts'
import { inShell, tryPlugin } from './shell/bridge'

export function closeSplash(): void {
  if (inShell) void tryPlugin(({ SplashScreen }) => SplashScreen.hide())
  document.getElementById('splash')?.remove()
}

export function quitApp(): void {
  if (!inShell) return tellPhone('app', 'quit')
  // On an iPhone only the user ends an app.
  if (deviceFacts().platform !== 'ios') void tryPlugin(({ App }) => App.exitApp())
}

/** Only Android and iOS open a web page in a browser of their own. */
export const canOpenInBrowser = () => deviceFacts().platform !== 'harmonyos'

/** Opens a web page in the phone's own browser, where there is one. It can't reach back into the app. */
export function openInBrowser(address: string): void {
  if (/^https?:/i.test(address) && canOpenInBrowser()) window.open(address, '_blank', 'noopener')
}
