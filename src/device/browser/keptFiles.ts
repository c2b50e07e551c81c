/*
 * Stores files in the browser's private file system, in one folder that is created when it is
 * first opened. The returned functions share the handle of this folder. Writing goes directly to
 * the file if the browser has `createWritable`, otherwise through a worker, which looks the folder
 * up by its name and relies on it being there.
 */
import type { Writing } from './fileWriter'

const folder = 'kept'

/**
 * Started by the first write that needs it, then reused by all later ones.
 */
let writer: Worker | undefined

/** Writes a file in a worker: on older iPhones only a worker may write files. */
async function writeInWorker(writing: Writing): Promise<void> {
  writer ??= new Worker(new URL('./fileWriter.ts', import.meta.url), { type: 'module' })
  // Each write gets its own channel, so that answers to simultaneous writes can't be mixed up.
  const { port1, port2 } = new MessageChannel()
  writer.postMessage(writing, [port2])
  const failure = await new Promise((resolve) => (port1.onmessage = ({ data }) => resolve(data)))
  if (failure) throw new Error(String(failure))
}

export async function openBrowserFolder() {
  const root = await navigator.storage.getDirectory()
  const files = await root.getDirectoryHandle(folder, { create: true })
  return {
    async write(name: string, content: Blob) {
      if (!('createWritable' in FileSystemFileHandle.prototype)) return writeInWorker({ folder, name, content })
      const file = await (await files.getFileHandle(name, { create: true })).createWritable()
      await file.write(content)
      // The new content only replaces the old one when the file is closed.
      await file.close()
    },
    // Each call creates another address, which keeps working until it is revoked or the page is
    // closed.
    addressOf: async (name: string) => URL.createObjectURL(await (await files.getFileHandle(name)).getFile()),
    async names() {
      const names: string[] = []
      for await (const name of (files as unknown as { keys(): AsyncIterable<string> }).keys()) names.push(name)
      return names
    },
    remove: (name: string) => files.removeEntry(name),
  }
}
