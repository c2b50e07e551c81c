import type { CameraResultType, CameraSource } from '@capacitor/camera'
import { endSilence, noteTurningBack, withBusy } from '@/runtime'
import type { PickedFile } from './files'
import { pickWithInput } from './fileInput'
import { askPlugin, inShell } from './shell/bridge'

export type ImageSizeType = 'original' | 'compressed'

/** Rejection if the user chooses no photos. */
export const nothingChosen = { errMsg: 'chooseImage:fail cancel' }

export const qualityOf = (sizeType: ImageSizeType[] = ['compressed']) => (sizeType.includes('original') ? 100 : 80)

export async function shootWithSystemCamera({ sizeType }: { sizeType?: ImageSizeType[] } = {}): Promise<PickedFile[]> {
  if (!inShell) {
    const photos = await pickWithInput({ count: 1, accept: 'image/*', capture: true })
    if (!photos.length) throw { ...nothingChosen }
    return photos
  }
  return processPhotos(async () => {
    const photo = await askPlugin(({ Camera }) =>
      Camera.getPhoto({
        source: 'CAMERA' as CameraSource,
        resultType: 'uri' as CameraResultType,
        quality: qualityOf(sizeType),
        correctOrientation: true,
      }),
    ).catch(refusePhoto)
    const { importPhoto } = await import('./shell/files')
    return [await importPhoto(photo)]
  })
}

/**
 * Shows an overlay until the photos are ready: after the camera or album has closed, the phone still has to convert them. If the user
 * goes back meanwhile, rejects as if no photos were chosen.
 */
export async function processPhotos<Photos>(take: () => Promise<Photos>): Promise<Photos> {
  const hasTurnedBack = noteTurningBack()
  endSilence()
  const photos = await withBusy('图片处理中', take, { sparesArrow: true })
  if (hasTurnedBack()) throw { ...nothingChosen }
  return photos
}

/** Rejects with the plugin's failure. Only the message tells whether the user has cancelled or a permission is missing. */
export function refusePhoto(error: Error): never {
  throw { errMsg: /cancel/i.test(error.message) ? nothingChosen.errMsg : `chooseImage:fail ${error.message}` }
}
