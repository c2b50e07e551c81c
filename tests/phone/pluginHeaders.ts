import { existsSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'

interface PluginHeader {
  name: string
  methods: { name: string; rtype?: 'promise' | 'callback' }[]
}

const root = join(import.meta.dirname, '../..')
const read = (path: string) => readFileSync(join(root, path), 'utf8')

/** Methods that every plugin has from its base class (Plugin.java). */
const inherited: PluginHeader['methods'] = [
  { name: 'addListener' },
  { name: 'removeListener' },
  { name: 'removeAllListeners', rtype: 'promise' },
  { name: 'checkPermissions', rtype: 'promise' },
  { name: 'requestPermissions', rtype: 'promise' },
]

/** Returns the header that `JSExport.createPluginHeader` would write for a plugin, read from its Java or Kotlin source. */
function headerOf(source: string): PluginHeader | undefined {
  const annotation = /@CapacitorPlugin(?:\(([\s\S]*?)\))?\s*(?:@\w+[^\n]*\s*)*(?:public\s+)?class\s+(\w+)/.exec(source)
  if (!annotation) return
  const name = /\bname\s*=\s*"(\w+)"/.exec(annotation[1] ?? '')?.[1] ?? annotation[2]
  const methods = new Map(inherited.map((method) => [method.name, method]))
  const marked = /@PluginMethod(?:\(([^)]*)\))?\s*(?:@\w+(?:\([^)]*\))?\s*)*(?:public\s+void|override\s+fun|fun)\s+(\w+)\s*\(/g
  for (const [, options = '', method] of source.matchAll(marked)) {
    if (/RETURN_NONE/.test(options)) methods.set(method, { name: method })
    else methods.set(method, { name: method, rtype: /RETURN_CALLBACK/.test(options) ? 'callback' : 'promise' })
  }
  return { name, methods: [...methods.values()] }
}

const headersBelow = (folder: string): PluginHeader[] =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(java|kt)$/.test(file))
    .map((file) => headerOf(read(join(folder, file))))
    .filter((header) => header !== undefined)

/** Returns the plugins that `cap sync` puts into a package: the packages in package.json that declare a plugin. */
export function pluginsOfPackage(): PluginHeader[] {
  const { dependencies, devDependencies } = JSON.parse(read('package.json'))
  return Object.keys({ ...dependencies, ...devDependencies })
    .filter(
      (name) =>
        JSON.parse(read(`node_modules/${name}/package.json`)).capacitor?.android &&
        existsSync(join(root, 'node_modules', name, 'android/src/main')),
    )
    .flatMap((name) => headersBelow(`node_modules/${name}/android/src/main`))
}

/** Returns the plugins of the package, and the bridge's own plugins. An Android package also has the app's own plugins. */
export const pluginHeaders = (ios = false) => [
  ...(ios ? [] : headersBelow('android/app/src/main/java')),
  ...headersBelow('node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin'),
  ...pluginsOfPackage(),
]
