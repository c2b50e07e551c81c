import type { Directory } from '@capacitor/filesystem'
import { type PickedFile, toBase64, toPickedFile } from '../fileContent'
import { randomId } from '../randomId'
import { readFile } from '../readFile'
import { askPlugin, shellFileAddress, shellPlugins, tryPlugin } from './bridge'

const cache = 'CACHE' as Directory
const documents = 'DOCUMENTS' as Directory
const external = 'EXTERNAL' as Directory

/** Copies a file for the phone's plugins, which can't read the web view's files. Returns the path of the copy. */
export const copyToShell = (path: string, name: string) => write(path, name, cache)

/** Saves a document. If the name is taken, the new document gets a number, as in a browser. */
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

/**
 * Opens a copy of a document in the phone's program for its type. Each copy has its own folder: the program may still show an older
 * file of this name.
 */
export async function openInShell(path: string, name: string): Promise<void> {
  await (emptied ??= removeOpened())
  const copy = await copyToShell(path, `${opened}/${randomId()}/${name}`)
  await askPlugin(({ FileViewer }) => FileViewer.openDocumentFromLocalPath({ path: copy }))
}

/** Removes the copies of documents that earlier runs have opened. */
const removeOpened = async () =>
  (await shellPlugins()).Filesystem.rmdir({ path: opened, directory: cache, recursive: true }).catch(() => undefined)

async function write(path: string, name: string, directory: Directory): Promise<string> {
  const data = await toBase64(await readFile(path))
  return (await askPlugin(({ Filesystem }) => Filesystem.writeFile({ path: name, data, directory, recursive: true }))).uri
}

/**
 * Removes a file of the phone. On Android a photo from the camera is removed with its whole folder. The folder may hold older photos
 * that never reached the app, because the system ended the app while the camera was open.
 */
export function removeShellFile(path: string): void {
  // The folder is named relative to the app's own storage. With a full path, Android 11 and 12 would ask the user for access to the
  // album.
  const [, folder] = /\/Android\/data\/[^/]+\/files\/(.+)\//.exec(path) ?? []
  void tryPlugin(({ Filesystem }) =>
    folder ? Filesystem.rmdir({ path: decodeURIComponent(folder), directory: external, recursive: true }) : Filesystem.deleteFile({ path }),
  )
}

/** Loads a photo of the phone into the web view, and removes the plugin's own copy. */
export async function importPhoto({ path, webPath, format }: { path?: string; webPath?: string; format: string }): Promise<PickedFile> {
  const photo = await readFile(webPath ?? shellFileAddress(path!))
  const name = (path ?? '').split('/').pop() || `${Date.now()}.${format}`
  if (path) removeShellFile(path)
  return toPickedFile(photo, name)
}
