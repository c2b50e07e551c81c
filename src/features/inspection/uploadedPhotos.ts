import { uploadKeptPhotos } from '@/common/upload/formPhotos'
import { FileTooLarge, monthFolder } from '@/common/upload/oss/oss'
import { photosPath } from './resultRules'

interface Photo {
  url: string
}

/** Uploaded photos, by their earlier address on this phone. An open form may still hold this address, and be sent again. */
const uploaded = new Map<string, Photo>()

/** Returns the uploaded version of a photo, or the photo itself if it isn't uploaded yet. */
export const asUploaded = <Shown extends Photo>(photo: Shown): Shown => (uploaded.get(photo.url) as Shown | undefined) ?? photo

/** Addresses of photos that are too large for the server. */
const tooLarge = new Set<string>()

/** Returns the photos of a form after a save: with their new addresses, and without too large photos, which would block each save. */
export const afterSave = <Shown extends Photo>(photos: Shown[]): Shown[] => photos.filter(({ url }) => !tooLarge.has(url)).map(asUploaded)

/** Uploads the photos of a result or finding that are still on this phone, each photo once. */
export async function uploadPhotos<Shown extends Photo>(photos: Shown[], assignCode: string): Promise<Shown[]> {
  const folder = monthFolder(photosPath(assignCode))
  const stored: Shown[] = []
  for (const photo of photos.map(asUploaded)) {
    const [now] = await uploadKeptPhotos([photo], folder).catch((failure: unknown) => {
      if (!(failure instanceof FileTooLarge)) throw failure
      tooLarge.add(photo.url)
      throw Object.assign(failure, { msg: '图片上传错误，请重新上传' })
    })
    if (now && now.url !== photo.url) uploaded.set(photo.url, now)
    if (now) stored.push(now)
  }
  return stored
}
