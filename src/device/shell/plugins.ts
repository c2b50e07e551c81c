/*
 * Gives typed access to the phone's plugins. `registerPlugin` returns a proxy that passes calls
 * over Capacitor's bridge, so a plugin that the package lacks rejects when it is called, not when
 * this module loads. The type imports vanish at build time. Plugins known in advance are
 * constants; terminal plugins, whose names arrive at run time, are registered at their first call
 * and kept in a map.
 */
import { type HttpOptions, type HttpResponse, registerPlugin } from '@capacitor/core'
import type { MediaPlugin } from '@capacitor-community/media'
import type { AppPlugin } from '@capacitor/app'
import type { CapacitorBarcodeScannerPlugin } from '@capacitor/barcode-scanner'
import type { BrowserPlugin } from '@capacitor/browser'
import type { CameraPlugin } from '@capacitor/camera'
import type { ClipboardPlugin } from '@capacitor/clipboard'
import type { DevicePlugin } from '@capacitor/device'
import type { FileViewerPlugin } from '@capacitor/file-viewer'
import type { FilesystemPlugin } from '@capacitor/filesystem'
import type { GeolocationPlugin } from '@capacitor/geolocation'
import type { NetworkPlugin } from '@capacitor/network'
import type { PushNotificationsPlugin } from '@capacitor/push-notifications'
import type { SplashScreenPlugin } from '@capacitor/splash-screen'
import type { AppUpdatePlugin } from '@capawesome/capacitor-app-update'
import type { AppleSignInPlugin } from '@capawesome/capacitor-apple-sign-in'
import type { BadgePlugin } from '@capawesome/capacitor-badge'
import type { CapacitorWechatPlugin } from '@capgo/capacitor-wechat'
import type { NativeSettingsPlugin } from 'capacitor-native-settings'
import type { PluginAnswer, SqlRow } from '../contract'

// Registers plugins by name, without their packages: the packages also contain versions for browsers, which the app doesn't use.
export const App = registerPlugin<AppPlugin>('App')
/**
 * Don't return a plugin itself from an async function: its proxy answers to almost any property,
 * even `then`, so `await` would take it for a promise. Pass the whole module on, as `shellPlugins`
 * does.
 */
export const AppleSignIn = registerPlugin<AppleSignInPlugin>('AppleSignIn')
export const AppUpdate = registerPlugin<AppUpdatePlugin>('AppUpdate')
export const Badge = registerPlugin<BadgePlugin>('Badge')
/**
 * The text must match the name on the native side, which may differ from the constant's name, as
 * here.
 */
export const BarcodeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')
export const Browser = registerPlugin<BrowserPlugin>('Browser')
export const Camera = registerPlugin<CameraPlugin>('Camera')
export const Clipboard = registerPlugin<ClipboardPlugin>('Clipboard')
export const Device = registerPlugin<DevicePlugin>('Device')
export const FileViewer = registerPlugin<FileViewerPlugin>('FileViewer')
export const Filesystem = registerPlugin<FilesystemPlugin>('Filesystem')
export const Geolocation = registerPlugin<GeolocationPlugin>('Geolocation')
export const Media = registerPlugin<MediaPlugin>('Media')
export const NativeSettings = registerPlugin<NativeSettingsPlugin>('NativeSettings')
export const Network = registerPlugin<NetworkPlugin>('Network')
export const PushNotifications = registerPlugin<PushNotificationsPlugin>('PushNotifications')
export const SplashScreen = registerPlugin<SplashScreenPlugin>('SplashScreen')
export const Wechat = registerPlugin<CapacitorWechatPlugin>('CapacitorWechat')
export { CapacitorHttp as Http } from '@capacitor/core'
/** The app's own plugin for Android: see HttpOnce.java. */
export const HttpOnce = registerPlugin<{ request(options: HttpOptions): Promise<HttpResponse> }>('HttpOnce')

/** Part of `@capacitor-community/sqlite` that the app uses. */
interface SqlitePlugin {
  /**
   * Must come before `open`. A connection that exists already makes it reject, which `connect` in
   * sqlite.ts tolerates.
   */
  createConnection(options: { database: string; version: number; encrypted: boolean; mode: string; readonly: boolean }): Promise<void>
  closeConnection(options: { database: string; readonly: boolean }): Promise<void>
  open(options: { database: string; readonly: boolean }): Promise<void>
  /**
   * `values` fill the statement's placeholders in order. The answer may lack its rows, so
   * sqlite.ts falls back to an empty list.
   */
  query(options: { database: string; statement: string; values: string[]; readonly: boolean }): Promise<{ values?: SqlRow[] }>
  /**
   * With `transaction` true, the statements take effect together or not at all.
   */
  executeSet(options: {
    database: string
    set: { statement: string; values: string[] }[]
    transaction: boolean
    readonly: boolean
  }): Promise<unknown>
}
export const Sqlite = registerPlugin<SqlitePlugin>('CapacitorSQLite')

/**
 * Accepts any operation name at compile time; a misspelt one shows only when the call rejects.
 */
type TerminalPlugin = Record<string, (options: object) => Promise<PluginAnswer>>
/**
 * One proxy for each name, because Capacitor warns when a name is registered twice.
 */
const terminalPlugins = new Map<string, TerminalPlugin>()

export function callTerminalPlugin(name: string, operation: string, options: object): Promise<PluginAnswer> {
  // Nothing is awaited between the check and the entry, so simultaneous first calls can't register
  // a name twice.
  if (!terminalPlugins.has(name)) terminalPlugins.set(name, registerPlugin<TerminalPlugin>(name))
  return terminalPlugins.get(name)![operation](options)
}
