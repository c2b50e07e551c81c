import { askPhone } from './browser/phone'
import type { PluginAnswer } from './contract'
import { inShell, shellHasPlugin, shellPlugins } from './shell/bridge'
import { isPdaTerminal } from './system'

type PluginOperation = (options: object, callback?: (answer: PluginAnswer) => void) => void
export type NativePlugin = Record<string, PluginOperation>

const handles = new Map<string, NativePlugin>()

/** Returns a terminal's own plugin by its name; null if there is none. The same name always returns the same handle. */
export function loadNativePlugin(name: string): NativePlugin | null {
  if (!(inShell ? shellHasPlugin(name) : isPdaTerminal())) return null
  if (!handles.has(name)) handles.set(name, createHandle(name))
  return handles.get(name)!
}

function createHandle(name: string): NativePlugin {
  // `__v_skip` keeps Vue from making the handle reactive. `then` is undefined, because `await` would otherwise take the handle for a
  // promise.
  const handle: Record<string, unknown> = { __v_skip: true, then: undefined }
  return new Proxy(handle as NativePlugin, {
    get: (known, operation) =>
      typeof operation === 'symbol' || operation in known
        ? Reflect.get(known, operation)
        : (known[operation] = createOperation(name, operation)),
  })
}

function createOperation(name: string, operation: string): PluginOperation {
  return (options, callback) => {
    void callPlugin(name, operation, options).then((answer) => callback?.(answer))
  }
}

/** Calls an operation of a plugin. Never rejects: a failure is part of the result. */
async function callPlugin(name: string, operation: string, options: object): Promise<PluginAnswer> {
  try {
    if (inShell) return await (await shellPlugins()).callTerminalPlugin(name, operation, options)
    return await askPhone(name, operation, options, async () => (await import('./browser/plugins')).playPlugin(name, operation))
  } catch (failure) {
    return { result: '-1', ...(failure as PluginAnswer), message: (failure as PluginAnswer).message }
  }
}
