import { askPlugin, shellIsIos } from './bridge'
import { copyToShell, removeShellFile } from './files'

const album = 'Corvane'

/** Saves a picture to the album; on Android to the app's own album. `name` has no ending. */
export async function saveToShellAlbum(picture: string, name: string): Promise<void> {
  const path = await copyToShell(picture, `${name}.jpg`)
  try {
    await askPlugin(async ({ Media }) => {
      if (shellIsIos()) return Media.savePhoto({ path })
      const { path: albums } = await Media.getAlbumsPath()
      // Rejects if the album exists already.
      await Media.createAlbum({ name: album }).catch(() => undefined)
      return Media.savePhoto({ path, albumIdentifier: `${albums}/${album}`, fileName: name })
    })
  } finally {
    removeShellFile(path)
  }
}
