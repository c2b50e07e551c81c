import type { PickedImage } from '@/common/photos/pickPhotos'
import { base64ToPath, isImageDataUrl, isRemoteUrl, type UploadItem } from '@/common/utils/imageTools'
import { readFileAsDataUrl } from '@/device/files'
import { storeFile } from './oss/oss'

export type PhotoFailure = 'upload-failed' | 'offline-convert-failed'

/** One photo on its way to the storage. It outlives the list that shows it, so that a form can ask for it later. */
export interface PhotoJob {
  state: 'waiting' | 'running' | 'ended' | 'removed'
  /** What the photo has become, or why it hasn't. */
  result?: UploadItem | PhotoFailure
  /** Starts the job unless it runs already; resolves when it has ended or the photo has been removed. */
  run(): Promise<void>
  remove(): void
}

const jobs = new Map<string, PhotoJob>()

/** The job of the photo that had this address on this phone. */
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

/** Stores the photo and gives what its list entry becomes. */
export async function uploadPhoto(file: PickedImage, folder: string): Promise<UploadItem | PhotoFailure> {
  try {
    const { url, size, type, originName, filename } = await storeFile(file, folder)
    if (!isRemoteUrl(url)) return 'upload-failed'
    return {
      url, size, type: type ?? file.type, name: file.name || originName, fileName: originName || filename,
      status: 'success', message: '', needUpload: false, needUplaod: false,
    }
  } catch (failure) {
    console.error('upload failed:', failure)
    return 'upload-failed'
  }
}

/** Without a network the photo itself travels in the record, as text, until it can be uploaded. */
export async function keepPhoto(file: PickedImage): Promise<UploadItem | PhotoFailure> {
  try {
    const image = await readFileAsDataUrl(file.url)
    if (!isImageDataUrl(image)) throw new Error('invalid offline image url')
    const copy = await base64ToPath(image)
    return {
      url: image, base64Url: copy, previewUrl: copy, size: file.size, type: file.type, name: file.name,
      status: 'success', message: '', needUpload: true, needUplaod: true,
    }
  } catch (failure) {
    console.error('photo not kept:', failure)
    return 'offline-convert-failed'
  }
}
