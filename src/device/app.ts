import { tellPhone } from './browser/phone'
import { deviceFacts } from './deviceFacts'
import { inShell, shellPlugins } from './shell/bridge'

export function closeSplash(): void {
  if (inShell) void shellPlugins().then(({ SplashScreen }) => SplashScreen.hide())
  document.getElementById('splash')?.remove()
}

export function quitApp(): void {
  if (!inShell) return tellPhone('app', 'quit')
  void shellPlugins().then(({ App, PhoneServices }) => (deviceFacts().platform === 'ios' ? PhoneServices.exit() : App.exitApp()))
}

/** Opens a web page in the phone's own browser. Nothing happens on systems other than Android and iOS. */
export function openInBrowser(address: string): void {
  if (/^https?:/i.test(address) && deviceFacts().platform !== 'harmonyos') window.open(address, '_blank')
}
