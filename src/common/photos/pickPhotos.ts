import { tellCameraFailure } from '@/common/permission'
import { chooseFromAlbumFiles } from '@/device/album'
import { shootWithSystemCamera, type ImageSizeType } from '@/device/camera'
import type { PickedFile } from '@/device/files'
import { chooseAction, toast } from '@/runtime'

/** Picked photo for forms and the uploader. `url` and `path` are its address on this phone. */
export interface PickedImage extends Partial<PickedFile> {
  url: string
  tempFilePath?: string
}

export interface PickedImages {
  file: PickedImage[]
}

export type ImageSource = 'album' | 'camera'

export interface ChosenImages {
  errMsg: string
  tempFilePaths: string[]
  tempFiles: (PickedFile & { tempFilePath: string })[]
}

interface ChooseImageOptions {
  count?: number
  sizeType?: ImageSizeType[]
  /** If both sources are given, the user is asked. */
  sourceType?: ImageSource[]
  success?(answer: ChosenImages): void
  fail?(failure: { errMsg: string }): void
  complete?(result: ChosenImages | { errMsg: string }): void
}

export interface AlbumOptions {
  count?: number | string
  maxCount?: number | string
  sizeType?: ImageSizeType[]
  onSuccess?(photos: PickedImages, answer: ChosenImages): void
}

/** Usual maximum number of photos that the user can pick at once. */
export const photosAtOnce = 9

/** Lets the user choose images, for callers that use callbacks. */
export async function chooseImageCompat({ success, fail, complete, ...options }: ChooseImageOptions = {}): Promise<void> {
  const result = await chooseImages(options).catch((failure: { errMsg?: string }) => ({
    ...failure,
    errMsg: failure?.errMsg ?? 'chooseImage:fail',
  }))
  if ('tempFiles' in result) success?.(result)
  else fail?.(result)
  complete?.(result)
}

/** Lets the user choose photos from the album. Rejects if the user chooses none. */
export async function chooseFromAlbum({ count, maxCount, sizeType, onSuccess }: AlbumOptions = {}): Promise<PickedImages> {
  const most = Math.min(photosAtOnce, Number(count || maxCount || 1))
  const answer = await chooseImages({ count: most, sizeType, sourceType: ['album'] })
  const photos = toPickedImages(answer.tempFiles)
  onSuccess?.(photos, answer)
  return photos
}

/** Lets the user choose images from the album or take them. Rejects if the user chooses none. */
export async function chooseImages({
  count = photosAtOnce,
  sizeType = ['compressed'],
  sourceType = ['album', 'camera'],
}: ChooseImageOptions): Promise<ChosenImages> {
  const source = sourceType.length > 1 ? await askForSource() : sourceType[0]
  if (!source) throw { errMsg: 'chooseImage:fail cancel' }
  const files = await (source === 'camera' ? shootWithSystemCamera({ sizeType }) : chooseFromAlbumFiles({ count, sizeType })).catch(
    (failure) => {
      tellCameraFailure(failure, '选择图片失败，请重试')
      throw failure
    },
  )
  if (files.length > count) void toast('已达到照片数量上限')
  const tempFiles = files.slice(0, count).map((file) => ({
    ...file,
    tempFilePath: file.path,
    name: file.name || file.path.split(/[/\\]/).pop()!,
    type: 'image',
  }))
  return { errMsg: 'chooseImage:ok', tempFilePaths: tempFiles.map(({ path }) => path), tempFiles }
}

/** Asks the user for camera or album. Returns undefined if the user closes the question. */
export async function askForSource(): Promise<ImageSource | undefined> {
  const sources: ImageSource[] = ['camera', 'album']
  return sources[await chooseAction(['拍照', '从相册选择'], { cancelText: '取消' })]
}

type PickerEntry = string | Partial<PickedImage>

/** Converts the photos of pickers and pages to a common shape. Entries without an address are left out. */
export function toPickedImages(files: unknown): PickedImages {
  const entries: PickerEntry[] = Array.isArray(files) ? files : []
  const file = entries
    .map((entry): Partial<PickedImage> => {
      const fields = typeof entry === 'string' ? { url: entry } : entry
      return { ...fields, url: fields?.path || fields?.url || fields?.tempFilePath, type: fields?.type || 'image' }
    })
    .filter((entry): entry is PickedImage => !!entry.url)
    .map((entry) => ({ ...entry, path: entry.url }))
  return { file }
}
