import { registerPlugin } from '@capacitor/core'
import type { AppPlugin } from '@capacitor/app'
import type { CapacitorBarcodeScannerPlugin } from '@capacitor/barcode-scanner'
import type { CameraPlugin } from '@capacitor/camera'
import type { PluginListenerHandle } from '@capacitor/core'
import type { ClipboardPlugin } from '@capacitor/clipboard'
import type { DevicePlugin } from '@capacitor/device'
import type { FileViewerPlugin } from '@capacitor/file-viewer'
import type { FilesystemPlugin } from '@capacitor/filesystem'
import type { GeolocationPlugin } from '@capacitor/geolocation'
import type { NetworkPlugin } from '@capacitor/network'
import type { PushNotificationsPlugin } from '@capacitor/push-notifications'
import type { SplashScreenPlugin } from '@capacitor/splash-screen'
import type { AppleAnswer, PluginAnswer, ShareAnswer, SqlRow, WechatAnswer, WechatShare } from '../contract'

// By name and not through their packages: those bring stand-ins for browsers, which have their own phone here.
export const App = registerPlugin<AppPlugin>('App')
export const BarcodeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')
export const Camera = registerPlugin<CameraPlugin>('Camera')
export const Clipboard = registerPlugin<ClipboardPlugin>('Clipboard')
export const Device = registerPlugin<DevicePlugin>('Device')
export const FileViewer = registerPlugin<FileViewerPlugin>('FileViewer')
export const Filesystem = registerPlugin<FilesystemPlugin>('Filesystem')
export const Geolocation = registerPlugin<GeolocationPlugin>('Geolocation')
export const Network = registerPlugin<NetworkPlugin>('Network')
export const PushNotifications = registerPlugin<PushNotificationsPlugin>('PushNotifications')
export const SplashScreen = registerPlugin<SplashScreenPlugin>('SplashScreen')
export { CapacitorHttp as Http } from '@capacitor/core'

/**
 * What no official plugin offers. The phone packages bring one native plugin of this name; a failed call
 * rejects with `code`, the platform's own number as text.
 */
export interface PhoneServicesPlugin {
  /** `targetSdk`: the Android level that the package was built for; permissions by their full Android names. */
  describe(): Promise<{ wechatInstalled: boolean; targetSdk?: number; grantedPermissions?: string[] }>
  /** Takes full Android permission names. */
  requestPermissions(options: { names: string[] }): Promise<{ answer: 1 | 0 | -1 }>
  openSettings(): Promise<void>
  /** Ends the app where the system has no official way (iOS). */
  exit(): Promise<void>
  setBadge(options: { count: number }): Promise<void>
  /** Looks for a newer version of the app; `code` is above 0 when there is one. */
  checkUpgrade(): Promise<{ code?: number }>
  /** The same, and offers it with a prompt of its own; `forced`: also when the user has put it off before. */
  promptUpgrade(options: { forced: boolean }): Promise<{ code?: number }>
  /** Puts a picture into the album: on Android through the media store, elsewhere through the gallery. */
  saveImage(options: { path: string; name: string }): Promise<void>
  signInWithWechat(): Promise<WechatAnswer>
  signInWithApple(): Promise<AppleAnswer>
  shareToWechat(share: WechatShare): Promise<ShareAnswer>
  addListener(event: 'keydown', handler: (key: { keyCode: number }) => void): Promise<PluginListenerHandle>
}
export const PhoneServices = registerPlugin<PhoneServicesPlugin>('PhoneServices')

/**
 * What the app uses of `@capacitor-community/sqlite`. The phone packages bring the plugin; its npm package would bring
 * a second database for browsers along.
 */
export interface SqlitePlugin {
  createConnection(options: { database: string; version: number; encrypted: boolean; mode: string; readonly: boolean }): Promise<void>
  closeConnection(options: { database: string; readonly: boolean }): Promise<void>
  open(options: { database: string; readonly: boolean }): Promise<void>
  query(options: { database: string; statement: string; values: string[]; readonly: boolean }): Promise<{ values?: SqlRow[] }>
  executeSet(options: { database: string; set: { statement: string; values: string[] }[]; transaction: boolean; readonly: boolean }): Promise<unknown>
}
export const Sqlite = registerPlugin<SqlitePlugin>('CapacitorSQLite')

type TerminalPlugin = Record<string, (options: object) => Promise<PluginAnswer>>
const terminalPlugins = new Map<string, TerminalPlugin>()

export function callTerminalPlugin(name: string, operation: string, options: object): Promise<PluginAnswer> {
  if (!terminalPlugins.has(name)) terminalPlugins.set(name, registerPlugin<TerminalPlugin>(name))
  return terminalPlugins.get(name)![operation](options)
}
