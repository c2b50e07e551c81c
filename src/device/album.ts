import type { GalleryPhotos } from '@capacitor/camera'
import { type ImageSizeType, nothingChosen, processPhotos, qualityOf, refusePhoto } from './camera'
import { pickWithInput } from './fileInput'
import { offerDownload, type PickedFile } from './files'
import { askPlugin, inShell } from './shell/bridge'

export interface AlbumChoice {
  count?: number
  sizeType?: ImageSizeType[]
  mediaType?: 'image' | 'video' | 'mix'
}

const accepted = { image: 'image/*', video: 'video/*', mix: 'image/*,video/*' }

/** At times more than `count`: neither a browser nor an older phone keeps to it. */
export async function chooseFromAlbumFiles({ count = 9, sizeType, mediaType = 'image' }: AlbumChoice = {}): Promise<PickedFile[]> {
  const files =
    inShell && mediaType === 'image'
      ? await processPhotos(() => pickPhotos(count, qualityOf(sizeType)))
      : await pickWithInput({ count, accept: accepted[mediaType] })
  if (!files.length) throw { ...nothingChosen }
  return files
}

async function pickPhotos(limit: number, quality: number): Promise<PickedFile[]> {
  const { photos }: Partial<GalleryPhotos> = await askPlugin(({ Camera }) =>
    Camera.pickImages({ limit, quality, correctOrientation: true }),
  ).catch(refusePhoto)
  // An iPhone can't tell of a photo whose EXIF isn't fit for JSON, nor of those beside it.
  if (!photos) return pickWithInput({ count: limit, accept: accepted.image })
  const { importPhoto, removeShellFile } = await import('./shell/files')
  // Each is read whole; one too many is enough to tell.
  photos.slice(limit + 1).forEach(({ path }) => path && removeShellFile(path))
  return Promise.all(photos.slice(0, limit + 1).map(importPhoto))
}

/** In a browser the picture is downloaded. */
export async function saveToAlbum(path: string): Promise<void> {
  const name = `IMG_${Date.now()}`
  if (!inShell) return offerDownload(path, `${name}.jpg`)
  await (await import('./shell/album')).saveToShellAlbum(path, name)
}
