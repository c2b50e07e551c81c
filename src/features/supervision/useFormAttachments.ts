import { nextTick } from 'vue'
import { onCameraPhotos } from '@/common/photos/cameraSession'
import { askForSource, type PickedImages } from '@/common/photos/pickPhotos'
import type { TakePhotoOptions } from '@/common/photos/takePhoto'
import { withCameraPermission } from '@/common/permission/permissionServices'
import { chooseDocuments, uploadDocuments } from '@/common/upload/documents'
import { uploadKeptPhotos } from '@/common/upload/formPhotos'
import { toast } from '@/runtime'
import { fileEndingsOf, fileLimitOf, fileSizeLimitOf, trimUploadList } from './attachments'
import type { Attachment, DetailRow, FormValues, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { limitOf, listOf } from './storedText'
import type { FieldPlace, FormEntries } from './useFormEntries'

interface PhotoTaker {
  pick: (source: 'camera' | 'album', options?: Pick<TakePhotoOptions, 'sizeType'>) => Promise<number>
  requestCustom: (photos: PickedImages) => void
}

export type FolderOf = (kind: 'images' | 'files') => string

/** Manages the photos and files of a form. */
export function useFormAttachments({ valueAt, setValue }: FormEntries, profile: FormProfile, folderOf: FolderOf) {
  const filesAt = (place: FieldPlace) => listOf<Attachment>(valueAt(place))

  /** Field for which the user is taking photos, with its uploader. */
  let asking: { place: FieldPlace; uploader: PhotoTaker } | undefined

  async function addPhotos(place: FieldPlace, uploader: PhotoTaker) {
    const source = await askForSource()
    asking = source === 'camera' ? { place, uploader } : undefined
    if (source === 'camera') void uploader.pick(source)
    if (source === 'album') void withCameraPermission(() => uploader.pick(source, { sizeType: ['compressed'] }))
  }

  // Takes over photos that the camera page has left behind because no callback took them. If the field's `maxCount` is exceeded, the
  // oldest photos go.
  onCameraPhotos(({ file }) => {
    const own = asking
    asking = undefined
    if (!own) return
    const { keepExisting, keepNew } = trimUploadList(filesAt(own.place), file, limitOf(own.place.field.optionsConfig.maxCount))
    setValue(own.place, keepExisting)
    // The uploader first has to remove the oldest photos, or it has no room for the new ones.
    void nextTick(() => keepNew.length && own.uploader.requestCustom({ file: keepNew }))
  })

  /** Puts the photos that an uploader reports into the form. Photos that are too large are removed, but only after their upload. */
  function setPhotos(place: FieldPlace, photos: Attachment[]) {
    const largest = fileSizeLimitOf(place.field.optionsConfig, profile) ?? Infinity
    const allowed = photos.filter(({ size = 0, status }) => status === 'uploading' || size <= largest)
    if (allowed.length < photos.length) void toast('图片大小超出限制')
    setValue(place, allowed)
  }

  async function addFiles(place: FieldPlace) {
    const { optionsConfig } = place.field
    const limit = fileLimitOf(place.field, profile)
    const free = () => limit - filesAt(place).length
    if (free() <= 0) return void toast(`最多上传${limit}个文件`)
    const files = await chooseDocuments({
      count: free(),
      endings: fileEndingsOf(optionsConfig),
      maxSize: fileSizeLimitOf(optionsConfig, profile),
    })
    if (!files.length) return
    const { uploaded, failed, toastShown } = await uploadDocuments(files, folderOf('files'))
    const added = uploaded.map(({ url, originName, filename, size, md5 }): Attachment => ({
      url,
      size,
      md5,
      name: originName || filename,
      fileName: originName || filename,
      status: 'success',
    }))
    if (added.length) setValue(place, [...filesAt(place), ...added].slice(0, limit))
    if (failed.length && !toastShown) void toast('部分文件上传失败，请重试')
  }

  const removeFile = (place: FieldPlace, position: number) =>
    setValue(
      place,
      filesAt(place).filter((_, other) => other !== position),
    )

  /**
   * Returns the values with the public addresses of the photos in `fields`. Usually the uploader has already put these addresses into
   * the form. But if a field is hidden while its photos are uploading, the uploader is gone, and the form still has the addresses on
   * this phone.
   */
  async function withPhotosUploaded(fields: SupervisionFormField[], values: FormValues): Promise<FormValues> {
    const uploaded = { ...values }
    for (const field of fields) {
      const value = values[field.id]
      if (field.type === 'upload') uploaded[field.id] = await uploadKeptPhotos(listOf<Attachment>(value), folderOf('images'))
      if (field.type !== 'detail') continue
      const rows: DetailRow[] = []
      for (const row of listOf<DetailRow>(value)) rows.push((await withPhotosUploaded(field.children, row)) as DetailRow)
      uploaded[field.id] = rows
    }
    return uploaded
  }

  return { folderOf, addPhotos, setPhotos, addFiles, removeFile, withPhotosUploaded }
}
