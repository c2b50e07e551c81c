import { saveToAlbum } from '@/device/album'
import type { Photo } from './cameraDevice'

const savings = new WeakMap<Photo, Promise<void>>()

/** Saves a photo to the album, once. A failure is logged: the photo itself counts more. */
export function savePhoto(photo: Photo) {
  if (savings.has(photo)) return
  savings.set(
    photo,
    saveToAlbum(photo.path).catch((error) => console.warn('[watermark-camera] 照片未存入相册', error)),
  )
}

/** Frees a photo that no page will get. */
export async function discardPhoto(photo: Photo) {
  await savings.get(photo)
  if (photo.path.startsWith('blob:')) URL.revokeObjectURL(photo.path)
}
