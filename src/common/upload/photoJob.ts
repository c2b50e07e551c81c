import type { PickedImage } from '@/common/photos/pickPhotos'
import { isRemoteUrl, type UploadItem } from '@/common/utils/imageTools'
import { readFile, reduceImage } from '@/device/files'
import { keepFile } from '@/device/keptFiles'
import { resolveUploadExtension } from './oss/extension'
import { uploadToOss, type UploadFailure } from './oss/oss'

export type PhotoFailure = 'upload-failed' | 'offline-convert-failed'

/** Upload of a photo. The job outlives the list that shows the photo, so that a form can look the job up later. */
export interface PhotoJob {
  state: 'waiting' | 'running' | 'ended' | 'removed'
  /** New list entry of the photo, or the reason of the failure. */
  result?: UploadItem | PhotoFailure
  /** Starts the job if it is still waiting. Resolves when the job has ended or the photo has been removed. */
  run(): Promise<void>
  remove(): void
}

const jobs = new Map<string, PhotoJob>()

/** Returns the job of the photo that had this address on the phone. */
export const findJob = (address: string): PhotoJob | undefined => jobs.get(address)
export const forgetJob = (address?: string) => void jobs.delete(address ?? '')
export const isUnderWay = (job?: PhotoJob): boolean => job?.state === 'waiting' || job?.state === 'running'

export function createJob(work: () => Promise<UploadItem | PhotoFailure>, address?: string): PhotoJob {
  let end: () => void
  const ended = new Promise<void>((resolve) => (end = resolve))
  const settle = (state: 'ended' | 'removed', result?: UploadItem | PhotoFailure) => {
    if (!isUnderWay(job)) return
    job.state = state
    job.result = result
    end()
  }
  const job: PhotoJob = {
    state: 'waiting',
    run() {
      if (job.state === 'waiting') {
        job.state = 'running'
        void work().then((result) => settle('ended', result))
      }
      return ended
    },
    remove: () => settle('removed'),
  }
  if (address) jobs.set(address, job)
  return job
}

/**
 * Uploads a photo. Returns its new list entry, or the reason of the failure. `stillHere` returns false after a change of account:
 * the photo isn't uploaded then. `keepsLost`: a photo whose upload gets lost is kept on this phone.
 */
export async function uploadPhoto(
  file: PickedImage,
  folder: string,
  stillHere: () => boolean,
  keepsLost?: boolean,
  noteTimeout?: () => void,
): Promise<UploadItem | PhotoFailure> {
  try {
    const { url, size, type, originName, filename } = await uploadToOss(file, folder, undefined, stillHere, undefined, !keepsLost)
    if (!isRemoteUrl(url)) return 'upload-failed'
    return {
      url,
      size,
      type: type ?? file.type,
      name: file.name || originName,
      fileName: originName || filename,
      status: 'success',
      message: '',
      needUpload: false,
      needUplaod: false,
    }
  } catch (failure) {
    console.error('upload failed:', failure)
    const { isLost, isTimeout } = failure as UploadFailure
    if (isTimeout) noteTimeout?.()
    return keepsLost && isLost ? keepPhoto(file) : 'upload-failed'
  }
}

/**
 * Keeps a photo on this phone until it can be uploaded. Returns its new list entry, with the address of the kept file, or the reason
 * of the failure.
 */
export async function keepPhoto(file: PickedImage): Promise<UploadItem | PhotoFailure> {
  try {
    const photo = await readFile(file.url)
    if (photo.type && !photo.type.startsWith('image/')) throw new Error('not a photo')
    const smallCopy = await reduceImage(file.url, { maxSide: 320 }).catch(() => undefined)
    const url = await keepFile(photo, resolveUploadExtension({ ...file, type: photo.type }).slice(1), smallCopy)
    return {
      url,
      size: file.size ?? photo.size,
      type: file.type,
      name: file.name,
      status: 'success',
      message: '',
      needUpload: true,
      needUplaod: true,
    }
  } catch (failure) {
    console.error('photo not kept:', failure)
    return 'offline-convert-failed'
  }
}
