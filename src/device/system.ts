import { phone } from './browser/phone'
import type { PlatformName } from './contract'
import { deviceFacts } from './deviceFacts'
import { inShell, shellHasPlugin } from './shell/bridge'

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
  safeAreaInsets: { top: number; right: number; bottom: number; left: number }
}

const systemNames = { android: 'Android', ios: 'iOS', harmonyos: 'HarmonyOS' }
/** Maximum width of the app, in px: on a wide screen the app is a column. */
const widestWindow = 430

export function systemInfo(): SystemInfo {
  const { platform, osVersion, brand, model, deviceId, appName, appVersion, appVersionCode, insets } = deviceFacts()
  const windowWidth = Math.min(innerWidth, widestWindow)
  return {
    platform,
    osName: platform,
    osVersion,
    system: `${systemNames[platform]} ${osVersion}`,
    deviceId,
    deviceType: 'phone',
    brand,
    deviceBrand: brand,
    model,
    deviceModel: model,
    appName,
    appVersion,
    appVersionCode,
    language: navigator.language,
    pixelRatio: devicePixelRatio,
    screenWidth: inShell ? screen.width : windowWidth,
    screenHeight: inShell ? screen.height : innerHeight,
    windowWidth,
    windowHeight: innerHeight,
    safeAreaInsets: insets,
  }
}

/** Returns true on a PDA terminal, which differs from a phone by its built-in scanner. */
export const isPdaTerminal = (): boolean => (inShell ? shellHasPlugin('Vexa-Scanner') : ['pda', 'r860s'].includes(phone.kind))
/** Returns true on a terminal that prints without a Bluetooth connection. */
export const isR860sTerminal = (): boolean => isPdaTerminal() && /R860S/i.test(deviceFacts().model)
