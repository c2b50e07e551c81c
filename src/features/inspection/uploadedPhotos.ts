import { uploadKeptPhotos } from '@/common/upload/formPhotos'
import { monthFolder } from '@/common/upload/oss/oss'
import { photosPath } from './resultRules'

interface Photo {
  url: string
}

/** By their address on this phone, what photos have become. Their form may still show that one, and be sent again. */
const uploaded = new Map<string, Photo>()

/** A photo as the server has it, or will. */
export const asUploaded = <Shown extends Photo>(photo: Shown): Shown => (uploaded.get(photo.url) as Shown | undefined) ?? photo

/** Uploads those of a result or finding that are still kept on this phone, each of them once. */
export async function uploadPhotos<Shown extends Photo>(photos: Shown[], assignCode: string): Promise<Shown[]> {
  const folder = monthFolder(photosPath(assignCode))
  const stored: Shown[] = []
  for (const photo of photos.map(asUploaded)) {
    const [now] = await uploadKeptPhotos([photo], folder)
    if (now && now.url !== photo.url) uploaded.set(photo.url, now)
    if (now) stored.push(now)
  }
  return stored
}
