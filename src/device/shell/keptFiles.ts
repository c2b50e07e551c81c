import type { Directory } from '@capacitor/filesystem'
import { toBase64 } from '../fileContent'
import { shellFileAddress } from './bridge'
import { Filesystem } from './plugins'

/** The app's own folder. On an iPhone the other lasting folders are visible to the user, or copied to the cloud. */
const directory = 'LIBRARY_NO_CLOUD' as Directory
const path = (name: string) => ({ path: `kept/${name}`, directory })

export const shellFolder = {
  async write(name: string, content: Blob) {
    await Filesystem.writeFile({ ...path(name), data: await toBase64(content), recursive: true })
  },
  async addressOf(name: string) {
    await Filesystem.stat(path(name))
    return shellFileAddress((await Filesystem.getUri(path(name))).uri)
  },
  async names() {
    // The folder doesn't exist before its first file.
    const { files } = await Filesystem.readdir({ path: 'kept', directory }).catch(() => ({ files: [] }))
    return files.map(({ name }) => name)
  },
  remove: (name: string) => Filesystem.deleteFile(path(name)),
}
