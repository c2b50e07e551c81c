import { tellPhone } from './browser/phone'
import { deviceFacts } from './deviceFacts'
import { inShell, tryPlugin } from './shell/bridge'

export function closeSplash(): void {
  if (inShell) void tryPlugin(({ SplashScreen }) => SplashScreen.hide())
  document.getElementById('splash')?.remove()
}

export function quitApp(): void {
  if (!inShell) return tellPhone('app', 'quit')
  // On an iPhone only the user can end an app.
  if (deviceFacts().platform !== 'ios') void tryPlugin(({ App }) => App.exitApp())
}
