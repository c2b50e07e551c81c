import { saveToAlbum } from '@/device/album'
import type { Photo } from './cameraDevice'

const savings = new WeakMap<Photo, Promise<void>>()

/** Saves a photo to the album, only once. A failure is only logged, because the form still gets the photo. */
export function savePhoto(photo: Photo) {
  if (savings.has(photo)) return
  savings.set(
    photo,
    saveToAlbum(photo.path).catch((error) => console.warn('[watermark-camera] 照片未存入相册', error)),
  )
}

/** Frees the memory of a photo that no page will get. If the photo is being saved to the album, waits for the end of the save. */
export async function discardPhoto(photo: Photo) {
  await savings.get(photo)
  if (photo.path.startsWith('blob:')) URL.revokeObjectURL(photo.path)
}
