import type { PluginListenerHandle } from '@capacitor/core'
import { inShell } from '@/config/inShell'
import { toast } from '@/runtime'
import { inTime } from '../inTime'

export { inShell }

// The native side of a package puts its bridge on the window before any script of the app runs.
interface Bridge {
  getPlatform?(): string
  isPluginAvailable?(name: string): boolean
  convertFileSrc?(path: string): string
}
type ShellWindow = Window & { Capacitor?: Bridge; androidBridge?: Partial<EventTarget> }
const shellWindow: ShellWindow = window
const bridge = () => shellWindow.Capacitor

export const shellIsIos = () => bridge()?.getPlatform?.() === 'ios'

/**
 * Returns true if framed pages could reach the plugins, and with them the login and all files. An iPhone's web view offers its bridge
 * to every frame, even a sandboxed one. So do Android's old web views, which have a bridge without `addEventListener`.
 */
export const shellIsOpenToFrames = () => inShell && !shellWindow.androidBridge?.addEventListener

export const shellHasPlugin = (name: string) => Boolean(bridge()?.isPluginAvailable?.(name))

/** Returns the address under which the web view can load a file of the phone. */
export const shellFileAddress = (path: string) => bridge()?.convertFileSrc?.(path) ?? path

type Plugins = typeof import('./plugins')

/** Loads the plugins. Call inside a shell only, so that a browser never loads them. */
export const shellPlugins = (): Promise<Plugins> => import('./plugins')

/** Error code of a plugin that is missing in the package. */
const missing = 'UNIMPLEMENTED'

/** Rejects as if a plugin were missing, for a feature that this build hasn't set up, such as WeChat without an app id. */
export const refuseAsMissing = (message: string): Promise<never> => Promise.reject(Object.assign(new Error(message), { code: missing }))

/** Calls a plugin for a feature that the user has chosen. If the plugin is missing, a toast says so. Rejects as the plugin does. */
export async function askPlugin<Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer> {
  try {
    return await call(await shellPlugins())
  } catch (failure) {
    // Shows this toast a moment later, so that it replaces the caller's own toast, which would ask the user to try again.
    if ((failure as { code?: string }).code === missing) setTimeout(() => toast('当前设备不支持此功能'))
    throw failure
  }
}

/** Calls a plugin for a task that the app can do without. A missing or failing plugin only leaves a line in the console. */
export const tryPlugin = <Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer | undefined> =>
  shellPlugins()
    .then(call)
    .catch((failure) => void console.warn('[phone]', failure))

/** Time limit for the result of a plugin, in ms. */
const patience = 2000

/** Calls a plugin for a task that holds up the app, such as its start. A plugin without a result in time counts as missing. */
export const tryPluginInTime = <Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer | undefined> =>
  tryPlugin((plugins) => inTime(call(plugins), patience))

/** Adds a listener to a plugin. Returns a function that removes the listener. A missing plugin never calls its listener. */
export function listenToPlugin(listen: (plugins: Plugins) => Promise<PluginListenerHandle>): () => void {
  const listening = tryPlugin(listen)
  return () => void listening.then((listener) => listener?.remove())
}
