import { lastingStorage, pressBackKey, setAppInFront } from '@/runtime'
import { askPhone, phone, showPhone, tellPhone } from './browserPhone'
import { deviceFacts, type PlatformName, setDeviceFacts } from './deviceFacts'
import { goBackBySwipe } from './edgeSwipe'
import { touchWithMouse } from './mouseFinger'
import { inShell, shellHasPlugin, shellPlugins } from './shell/bridge'

export type { PlatformName } from './deviceFacts'

export interface SystemInfo {
  platform: PlatformName
  osName: PlatformName
  osVersion: string
  /** Name and version of the system, such as "Android 13". */
  system: string
  deviceId: string
  deviceType: 'phone'
  brand: string
  deviceBrand: string
  model: string
  deviceModel: string
  appName: string
  appVersion: string
  appVersionCode: string
  language: string
  pixelRatio: number
  screenWidth: number
  screenHeight: number
  windowWidth: number
  windowHeight: number
  statusBarHeight: number
  safeAreaInsets: { top: number; right: number; bottom: number; left: number }
}

const systemNames = { android: 'Android', ios: 'iOS', harmonyos: 'HarmonyOS' }
/** On a wide screen the app is a column. */
const widestWindow = 430

export function systemInfo(): SystemInfo {
  const { platform, osVersion, brand, model, deviceId, appName, appVersion, appVersionCode, insets } = deviceFacts()
  const windowWidth = Math.min(innerWidth, widestWindow)
  return {
    platform, osName: platform, osVersion, system: `${systemNames[platform]} ${osVersion}`,
    deviceId, deviceType: 'phone', brand, deviceBrand: brand, model, deviceModel: model,
    appName, appVersion, appVersionCode, language: navigator.language,
    pixelRatio: devicePixelRatio,
    screenWidth: inShell ? screen.width : windowWidth,
    screenHeight: inShell ? screen.height : innerHeight,
    windowWidth, windowHeight: innerHeight,
    statusBarHeight: insets.top, safeAreaInsets: insets,
  }
}

/** A terminal is told from a phone by the scanner that is built into it. */
export const isPdaTerminal = (): boolean => (inShell ? shellHasPlugin('Vexa-Scanner') : ['pda', 'r860s'].includes(phone.kind))
/** A terminal that prints without a Bluetooth connection. */
export const isR860sTerminal = (): boolean => isPdaTerminal() && /R860S/i.test(deviceFacts().model)

/** To be awaited once, before the app is created: afterwards everything here answers at once. */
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

/** A new version asks everybody again. */
const privacyVersion = '1'
let agreedNow = false
const asksInBrowser = new URLSearchParams(location.search).get('privacy') === 'ask'

/** Only Android asks, with a prompt of our own; elsewhere the app store has done it. */
export function privacyAgreed(): boolean {
  if (agreedNow || deviceFacts().platform !== 'android') return true
  return inShell ? lastingStorage.get('privacyAgreed') === privacyVersion : !asksInBrowser
}

async function askForPrivacy(): Promise<void> {
  closeSplash()
  agreedNow = await (await import('./views/askForPrivacy')).askForPrivacy()
  if (agreedNow && inShell) lastingStorage.set('privacyAgreed', privacyVersion)
}

export function closeSplash(): void {
  if (inShell) void shellPlugins().then(({ SplashScreen }) => SplashScreen.hide())
  document.getElementById('splash')?.remove()
}

export function quitApp(): void {
  if (!inShell) return tellPhone('app', 'quit')
  void shellPlugins().then(({ App, PhoneServices }) => (deviceFacts().platform === 'ios' ? PhoneServices.exit() : App.exitApp()))
}

/** Opens the app's page in the phone's app store. */
export function openStore(address: string): void {
  if (inShell) openInBrowser(address)
  else tellPhone('app', 'store', { address })
}

/** Installs a downloaded app package (Android). */
export async function installPackage(filePath: string): Promise<void> {
  if (!inShell) return askPhone('app', 'install', { filePath }, () => undefined)
  const { PhoneServices } = await shellPlugins()
  const { copyToShell } = await import('./shell/files')
  await PhoneServices.installPackage({ path: await copyToShell(filePath, 'update.apk') })
}

/** Leaves the app for the phone's own browser, or the app that an address belongs to. */
export function openInBrowser(address: string): void {
  window.open(address, '_blank')
}
