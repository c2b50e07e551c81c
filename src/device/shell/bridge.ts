import type { PluginListenerHandle } from '@capacitor/core'
import { inShell } from '@/config/inShell'
import { toast } from '@/runtime'
import { inTime } from '../inTime'

export { inShell }

// The packages' native side puts its bridge on the window before any script of ours runs.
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
 * Whoever is framed would reach the plugins, too, and with them the login and all files: an iPhone's web view offers its
 * bridge to every frame, sandboxed or not. So do Android's old ones, whose bridge has no listeners.
 */
export const shellIsOpenToFrames = () => inShell && !shellWindow.androidBridge?.addEventListener

export const shellHasPlugin = (name: string) => Boolean(bridge()?.isPluginAvailable?.(name))

/** The address under which the web view can load a file of the phone. */
export const shellFileAddress = (path: string) => bridge()?.convertFileSrc?.(path) ?? path

type Plugins = typeof import('./plugins')

/** To be called inside a shell only, so that a browser never loads them. */
export const shellPlugins = (): Promise<Plugins> => import('./plugins')

/** What a plugin rejects with that the package lacks. */
const missing = 'UNIMPLEMENTED'

/** For a feature whose setting is missing: it counts as a missing plugin. */
export const refuseAsMissing = (message: string): Promise<never> => Promise.reject(Object.assign(new Error(message), { code: missing }))

/** For what a user has asked for: if the package lacks the plugin, he is told. Rejects as the plugin does. */
export async function askPlugin<Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer> {
  try {
    return await call(await shellPlugins())
  } catch (failure) {
    // After the caller's own words, which would have the user try again.
    if ((failure as { code?: string }).code === missing) setTimeout(() => toast('当前设备不支持此功能'))
    throw failure
  }
}

/** For what the app does by itself and can do without: a plugin that is missing or fails leaves a line in the console. */
export const tryPlugin = <Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer | undefined> =>
  shellPlugins()
    .then(call)
    .catch((failure) => void console.warn('[phone]', failure))

/** How long a plugin may take to tell what it knows, in ms. */
const patience = 2000

/** For what others wait for, such as the start of the app: a plugin that keeps silent counts as one that is missing. */
export const tryPluginInTime = <Answer>(call: (plugins: Plugins) => Promise<Answer>): Promise<Answer | undefined> =>
  tryPlugin((plugins) => inTime(call(plugins), patience))

/** Answers with what ends it. A plugin that is missing tells nothing. */
export function listenToPlugin(listen: (plugins: Plugins) => Promise<PluginListenerHandle>): () => void {
  const listening = tryPlugin(listen)
  return () => void listening.then((listener) => listener?.remove())
}
