/** File for the worker to write. The worker responds with the reason of a failure, or with undefined if the file is written. */
export interface Writing {
  folder: string
  name: string
  content: Blob
}

type Target = FileSystemFileHandle & { createSyncAccessHandle(): Promise<{ write(content: ArrayBuffer): number; close(): void }> }

addEventListener('message', async ({ data: { folder, name, content }, ports: [answer] }: MessageEvent<Writing>) => {
  try {
    const bytes = await new Response(content).arrayBuffer()
    const files = await (await navigator.storage.getDirectory()).getDirectoryHandle(folder)
    const file = await ((await files.getFileHandle(name, { create: true })) as Target).createSyncAccessHandle()
    try {
      if (file.write(bytes) < bytes.byteLength) throw new Error('no space left')
    } finally {
      file.close()
    }
    answer!.postMessage(undefined)
  } catch (failure) {
    answer!.postMessage(String(failure))
  }
})
