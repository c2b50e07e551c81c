import { askPlugin, shellIsIos } from './bridge'
import { copyToShell, removeShellFile } from './files'

const album = 'Corvane'

/** `name` without an ending. */
export async function saveToShellAlbum(picture: string, name: string): Promise<void> {
  const path = await copyToShell(picture, `${name}.jpg`)
  try {
    await askPlugin(async ({ Media }) => {
      if (shellIsIos()) return Media.savePhoto({ path })
      const { path: albums } = await Media.getAlbumsPath()
      // Fails when it is there.
      await Media.createAlbum({ name: album }).catch(() => undefined)
      return Media.savePhoto({ path, albumIdentifier: `${albums}/${album}`, fileName: name })
    })
  } finally {
    removeShellFile(path)
  }
}
