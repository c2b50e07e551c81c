import type { GalleryPhotos } from '@capacitor/camera'
import { type ImageSizeType, nothingChosen, processPhotos, qualityOf, refusePhoto } from './camera'
import { pickWithInput } from './fileInput'
import { offerDownload, type PickedFile } from './files'
import { askPlugin, inShell } from './shell/bridge'

interface AlbumChoice {
  count?: number
  sizeType?: ImageSizeType[]
  mediaType?: 'image' | 'video' | 'mix'
}

const accepted = { image: 'image/*', video: 'video/*', mix: 'image/*,video/*' }

/** Lets the user choose photos or videos from the album. May return more than `count` files: some phones ignore this limit. */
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
  ).catch((failure: Error) => (/denied access to photos/.test(failure.message) ? {} : refusePhoto(failure)))
  // An iPhone returns no photos if the user has refused access to them, or if the EXIF data of one photo can't be written as JSON. The
  // user then chooses in the web view's chooser, which needs no permission.
  if (!photos) return pickWithInput({ count: limit, accept: accepted.image })
  const { importPhoto, removeShellFile } = await import('./shell/files')
  // Loads at most one photo more than allowed, so that the caller notices the surplus. Further photos are removed unread.
  photos.slice(limit + 1).forEach(({ path }) => path && removeShellFile(path))
  return Promise.all(photos.slice(0, limit + 1).map(importPhoto))
}

/** Saves a picture to the album. A browser downloads the picture instead. */
export async function saveToAlbum(path: string): Promise<void> {
  const name = `IMG_${Date.now()}`
  if (!inShell) return offerDownload(path, `${name}.jpg`)
  await (await import('./shell/album')).saveToShellAlbum(path, name)
}
