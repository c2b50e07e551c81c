/*
 * Lists and empties the top level of the phone's cache folder, where `copyToShell` also puts its
 * copies.
 */
import type { Directory } from '@capacitor/filesystem'
import type { AppCache, CacheEntry } from '../contract'
import { Filesystem } from './plugins'

const directory = 'CACHE' as Directory

async function list(): Promise<CacheEntry[]> {
  const { files } = await Filesystem.readdir({ path: '', directory })
  return files.map(({ name, type }) => ({ name, isFolder: type === 'directory' }))
}

async function remove({ name, isFolder }: CacheEntry): Promise<void> {
  // Without `recursive`, a folder that still has content would be refused.
  if (isFolder) await Filesystem.rmdir({ path: name, directory, recursive: true })
  else await Filesystem.deleteFile({ path: name, directory })
}

export const shellCache: AppCache = {
  list,
  remove,
  // Stops at the first failure; the entries after it stay.
  async clear() {
    for (const entry of await list()) await remove(entry)
  },
}
