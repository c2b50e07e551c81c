import { vi } from 'vitest'

/** Methods of plugins, by "Plugin.method". Plugins and methods that aren't listed are missing in the package. */
type Plugins = Record<string, (options: never, listener: (event: unknown) => void) => unknown>

/**
 * Restarts the app inside a phone's package with these plugins. Load the modules afterwards, with `await import(…)`.
 * Returns a list to which the name of each plugin call is added.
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

/** Returns a plugin method that rejects with this message and code. */
export const refusal = (message: string, code?: string) => () => {
  throw Object.assign(new Error(message), { code })
}
