export type PlatformName = 'android' | 'ios' | 'harmonyos'

export interface SystemInfo {
  platform: PlatformName
  osName: PlatformName
  osVersion: string
  /** Name and version of the system in one text, such as "Android 13". */
  system: string
  deviceId: string
  deviceType: 'phone' | 'pad'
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

/** To be awaited once, before the app is created: afterwards everything here answers at once. */
export async function startDevice(): Promise<void> { throw new Error('not built yet') }
export function systemInfo(): SystemInfo { throw new Error('not built yet') }
export function isPdaTerminal(): boolean { return false }
/** A PDA model that prints without a Bluetooth connection. */
export function isR860sTerminal(): boolean { return false }
export function privacyAgreed(): boolean { return true }
export function closeSplash(): void { }
export function quitApp(): void { }
/** Opens the app's page in the phone's app store. */
export function openStore(): void { }
/** Installs a downloaded app package (Android). */
export async function installPackage(_filePath: string): Promise<void> { throw new Error('not built yet') }
export function openInBrowser(_url: string): void { }
