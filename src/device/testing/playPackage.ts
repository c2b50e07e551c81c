import { vi } from 'vitest'

/** By "Plugin.method"; a plugin that isn't named is missing in the package, as is a method. */
type Plugins = Record<string, (options: never, listener: (event: unknown) => void) => unknown>

/**
 * The app starts anew inside a phone's package with those plugins. Load the modules afterwards, with `await import(…)`.
 * Answers with the names of the calls.
 */
export function playPackage(plugins: Plugins, platform = 'android'): string[] {
  const calls: string[] = []
  vi.resetModules()
  localStorage.clear()
  vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  Object.assign(window, {
    Capacitor: {
      isNativePlatform: () => true,
      getPlatform: () => platform,
      isPluginAvailable: (name: string) => Object.keys(plugins).some((method) => method.startsWith(`${name}.`)),
    },
  })
  const registerPlugin = (plugin: string) =>
    new Proxy(
      {},
      {
        get: (_plugin, method) => async (options: never, listener: never) => {
          const name = `${plugin}.${String(method)}`
          calls.push(name)
          if (!plugins[name])
            throw Object.assign(new Error(`"${plugin}" plugin is not implemented on ${platform}`), { code: 'UNIMPLEMENTED' })
          return plugins[name](options, listener)
        },
      },
    )
  vi.doMock('@capacitor/core', () => ({ CapacitorHttp: registerPlugin('CapacitorHttp'), registerPlugin }))
  return calls
}

/** What a plugin rejects with. */
export const refusal = (message: string, code?: string) => () => {
  throw Object.assign(new Error(message), { code })
}
