import { getCurrentInstance, inject, type InjectionKey, onScopeDispose, provide } from 'vue'
import { isOwnFile, type UploadItem } from '@/common/utils/imageTools'
import { samePerson } from '@/common/utils/session'
import { onePerPage } from '@/runtime'
import { uploadToOss } from './oss/oss'
import { findJob, isUnderWay } from './photoJob'
import type { PhotoQueue } from './photoQueue'

const formKey: InjectionKey<Set<PhotoQueue>> = Symbol('photos of a form')
const forms = new WeakMap<object, Set<PhotoQueue>>()

interface FormPhotos {
  /**
   * Returns true while a photo of this form is uploading. An upload goes on after its row or popup has closed: to count such uploads,
   * too, pass the form's values as `form`.
   */
  uploading(form?: unknown): boolean
}

/**
 * Tracks the photos of a form: call in the form's setup, and check `uploading` before a save. Uploaders inside the form join by
 * themselves, and leave with their row or popup.
 */
export function useFormPhotos(): FormPhotos {
  const form = getCurrentInstance()!
  const queues = forms.get(form) ?? new Set<PhotoQueue>()
  forms.set(form, queues)
  provide(formKey, queues)
  return { uploading: (values) => [...queues].some(({ busy }) => busy.value) || holdsPhotoUnderWay(values) }
}

const usePageQueues = onePerPage(() => new Set<PhotoQueue>())

/** Returns a function that tells whether a photo is uploading in any form of this page. */
export function useUploadsOfPage(): () => boolean {
  const queues = usePageQueues()
  return () => [...queues].some(({ busy }) => busy.value)
}

export function joinForm(queue: PhotoQueue): void {
  const groups = [inject(formKey, undefined), usePageQueues()]
  groups.forEach((queues) => queues?.add(queue))
  onScopeDispose(() => groups.forEach((queues) => queues?.delete(queue)))
}

function holdsPhotoUnderWay(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return false
  const { url } = value as { url?: unknown }
  if (typeof url === 'string' && isUnderWay(findJob(url))) return true
  return Object.values(value).some(holdsPhotoUnderWay)
}

/**
 * Uploads the photos of a list that are still kept on this phone, one after the other. Returns the list with the public addresses,
 * ready for the server. Rejects with an UploadFailure if a photo fails: the record must not be sent then.
 */
export async function uploadKeptPhotos<Photo extends { url: string }>(photos: Photo[], folder: string): Promise<Photo[]> {
  const uploaded: Photo[] = []
  const stillHere = samePerson()
  for (const photo of photos) {
    const job = findJob(photo.url)
    await job?.run()
    if (job?.state === 'removed') continue
    const known = typeof job?.result === 'object' ? { ...photo, ...job.result } : photo
    uploaded.push(isOwnFile(known.url) ? await uploadKept(known, folder, stillHere) : known)
  }
  return uploaded
}

async function uploadKept<Photo extends { url: string }>(
  photo: Photo & Partial<UploadItem>,
  folder: string,
  stillHere: () => boolean,
): Promise<Photo> {
  // The photo's other local addresses are no longer needed.
  const { base64Url: _copy, previewUrl: _preview, ...rest } = photo
  const { url, size } = await uploadToOss({ url: photo.url, name: photo.name, type: photo.type }, folder, undefined, stillHere)
  const marks: Pick<UploadItem, 'needUpload' | 'needUplaod'> = photo.needUpload ? { needUpload: false, needUplaod: false } : {}
  return { ...rest, url, size, ...marks } as Photo
}
