import type { Directory } from '@capacitor/filesystem'
import { type PickedFile, toBase64, toPickedFile } from '../fileContent'
import { readFile } from '../readFile'
import { askPlugin, shellFileAddress, tryPlugin } from './bridge'

const cache = 'CACHE' as Directory
const documents = 'DOCUMENTS' as Directory

/** Plugins of the phone can't read the web view's files: they get a copy, and its path. */
export const copyToShell = (path: string, name: string) => write(path, name, cache)

export const keepDocument = (path: string, name: string) => write(path, name, documents)

async function write(path: string, name: string, directory: Directory): Promise<string> {
  const data = await toBase64(await readFile(path))
  return (await askPlugin(({ Filesystem }) => Filesystem.writeFile({ path: name, data, directory, recursive: true }))).uri
}

export const removeShellFile = (path: string) => tryPlugin(({ Filesystem }) => Filesystem.deleteFile({ path }))

export const openShellFile = (path: string) => askPlugin(({ FileViewer }) => FileViewer.openDocumentFromLocalPath({ path }))

/** Takes a photo of the phone over into the web view. */
export async function importPhoto({ path, webPath, format }: { path?: string; webPath?: string; format: string }): Promise<PickedFile> {
  const photo = await readFile(webPath ?? shellFileAddress(path!))
  const name = (path ?? '').split('/').pop() || `${Date.now()}.${format}`
  return toPickedFile(photo, name)
}
