import type { Directory } from '@capacitor/filesystem'
import { type PickedFile, toBase64, toPickedFile } from '../fileContent'
import { randomId } from '../randomId'
import { readFile } from '../readFile'
import { askPlugin, shellFileAddress, shellPlugins, tryPlugin } from './bridge'

const cache = 'CACHE' as Directory
const documents = 'DOCUMENTS' as Directory
const external = 'EXTERNAL' as Directory

/** Plugins of the phone can't read the web view's files: they get a copy, and its path. */
export const copyToShell = (path: string, name: string) => write(path, name, cache)

/** Beside those of the same name, as a browser does it. */
export async function keepDocument(path: string, name: string): Promise<void> {
  const { Filesystem } = await shellPlugins()
  const isTaken = (file: string) =>
    Filesystem.stat({ path: file, directory: documents }).then(
      () => true,
      () => false,
    )
  const [, base, ending] = /^(.+?)(\.[^.]*)?$/.exec(name)!
  let free = name
  for (let number = 1; await isTaken(free); number++) free = `${base}(${number})${ending ?? ''}`
  await write(path, free, documents)
}

const opened = 'opened'
let emptied: Promise<unknown> | undefined

/** Each document lies in a folder of its own: another program may still show an earlier one of the same name. */
export async function openInShell(path: string, name: string): Promise<void> {
  await (emptied ??= removeOpened())
  const copy = await copyToShell(path, `${opened}/${randomId()}/${name}`)
  await askPlugin(({ FileViewer }) => FileViewer.openDocumentFromLocalPath({ path: copy }))
}

/** What earlier runs have left. */
const removeOpened = async () =>
  (await shellPlugins()).Filesystem.rmdir({ path: opened, directory: cache, recursive: true }).catch(() => undefined)

async function write(path: string, name: string, directory: Directory): Promise<string> {
  const data = await toBase64(await readFile(path))
  return (await askPlugin(({ Filesystem }) => Filesystem.writeFile({ path: name, data, directory, recursive: true }))).uri
}

/** A photo of the camera goes with its folder: in it lie those that nobody fetched, as Android had ended the app behind the camera. */
export function removeShellFile(path: string): void {
  // By its whole path it would count as one of the album: Android 11 and 12 would ask whether the app may read those.
  const [, folder] = /\/Android\/data\/[^/]+\/files\/(.+)\//.exec(path) ?? []
  void tryPlugin(({ Filesystem }) =>
    folder ? Filesystem.rmdir({ path: decodeURIComponent(folder), directory: external, recursive: true }) : Filesystem.deleteFile({ path }),
  )
}

/** Takes a photo of the phone over into the web view. The plugin's own copy goes: nobody else would clean up. */
export async function importPhoto({ path, webPath, format }: { path?: string; webPath?: string; format: string }): Promise<PickedFile> {
  const photo = await readFile(webPath ?? shellFileAddress(path!))
  const name = (path ?? '').split('/').pop() || `${Date.now()}.${format}`
  if (path) removeShellFile(path)
  return toPickedFile(photo, name)
}
