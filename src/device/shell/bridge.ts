import type { PlatformFailure } from '../contract'

// The packages' native side puts its bridge on the window before any script of ours runs.
interface Bridge {
  isNativePlatform?(): boolean
  isPluginAvailable?(name: string): boolean
  convertFileSrc?(path: string): string
}
const bridge = () => (window as Window & { Capacitor?: Bridge }).Capacitor

/** Whether the app runs inside a phone's package; elsewhere a browser plays the phone. */
export const inShell = Boolean(bridge()?.isNativePlatform?.())

export const shellHasPlugin = (name: string) => Boolean(bridge()?.isPluginAvailable?.(name))

/** The address under which the web view can load a file of the phone. */
export const shellFileAddress = (path: string) => bridge()?.convertFileSrc?.(path) ?? path

/** To be called inside a shell only, so that a browser never loads them. */
export const shellPlugins = () => import('./plugins')

/** Passes on why a call of `PhoneServices` failed, as the app's pages know it. */
export function refuse({ code, message }: Error & { code?: string }): never {
  throw { errCode: Number(code), errMsg: message } satisfies PlatformFailure
}
