import type { Encoding } from '@capacitor/filesystem'
import { lastingStorage } from '@/runtime'
import { inShell, shellPlugins } from './shell/bridge'

interface SharedFolder {
  exists(path: string): Promise<boolean>
  /** Creates a single level: the parent folder must exist. */
  createFolder(path: string): Promise<void>
  readText(path: string): Promise<string>
  /** Creates or replaces the file; its folder must exist. */
  writeText(path: string, text: string): Promise<void>
}

const utf8 = 'utf8' as Encoding
const address = (path: string) => `file://${path}`

const shellFolder: SharedFolder = {
  async exists(path) {
    const { Filesystem } = await shellPlugins()
    return Filesystem.stat({ path: address(path) }).then(
      () => true,
      () => false,
    )
  },
  async createFolder(path) {
    await (await shellPlugins()).Filesystem.mkdir({ path: address(path) })
  },
  async readText(path) {
    return (await (await shellPlugins()).Filesystem.readFile({ path: address(path), encoding: utf8 })).data as string
  },
  async writeText(path, data) {
    await (await shellPlugins()).Filesystem.writeFile({ path: address(path), data, encoding: utf8 })
  },
}

const storeKey = 'sharedFolder'
/** This folder and the folders above it exist on every Android phone. */
const root = '/storage/emulated/0/'

/** Returns the texts of all files by path; the value of a folder is null. */
const readEntries = () => lastingStorage.get<Record<string, string | null>>(storeKey) || {}
const withoutSlash = (path: string) => path.replace(/\/+$/, '')
const isFolder = (path: string) => root.startsWith(`${path}/`) || readEntries()[path] === null

function write(path: string, content: string | null) {
  const parent = path.slice(0, path.lastIndexOf('/'))
  if (!isFolder(parent)) throw new Error(`No folder ${parent}/`)
  lastingStorage.set(storeKey, { ...readEntries(), [path]: content })
}

const browserFolder: SharedFolder = {
  async exists(path) {
    return isFolder(withoutSlash(path)) || path in readEntries()
  },
  async createFolder(path) {
    write(withoutSlash(path), null)
  },
  async readText(path) {
    const text = readEntries()[path]
    if (typeof text !== 'string') throw new Error(`No file ${path}`)
    return text
  },
  async writeText(path, text) {
    write(path, text)
  },
}

/** Files in the phone's shared storage. They stay when the app's own store is cleared. Paths are absolute. */
export const sharedFolder: SharedFolder = inShell ? shellFolder : browserFolder
