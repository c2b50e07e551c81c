import { settings } from '@/config/settings'
import { writeTempFile } from '@/device/files'
import { isKeptFile } from '@/device/keptFiles'
import { reducedCopy } from './pictureAddress'

/** A glyph at the corner of a photo. */
export interface PhotoMark {
  name: string
  color: string
  size: string
}

/** A photo of a form: uploaded, on its way, or kept on this phone until it is uploaded. */
export interface UploadItem {
  /**
   * Public address after the upload. Before that, a temporary address on this phone, or an address such as "kept:….jpg" if the photo
   * is kept for a later upload.
   */
  url: string
  status?: 'uploading' | 'success'
  message?: string
  type?: string
  size?: number
  name?: string
  fileName?: string
  /** The photo's address on this phone. */
  path?: string
  /** The photo is kept on this phone, and still has to be uploaded. */
  needUpload?: boolean
  /** Always the same as `needUpload`: records go to the server with both spellings. */
  needUplaod?: boolean
  base64Url?: string
  previewUrl?: string
  leftTopIcon?: PhotoMark
}

/** Entry of a photo in the `images` of an inspection record. */
export interface MediaItem {
  url: string
  type: string | number
  size: number
  duration: number
  isPlay: boolean
  progress: number
  isPause: boolean
  base64Url?: string
  previewUrl?: string
}

type UploadMode = 'online' | 'offline'

// In the web view, files of the phone have web addresses that contain this segment.
const phoneFileSegment = '/_capacitor_file_/'
const localStarts = ['blob:', 'file://', 'content://', '_doc/', '_documents/', '_downloads/', '/storage/emulated/0/']

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** Returns true for a public address. Only photos with a public address count as uploaded. */
export function isRemoteUrl(value: unknown): boolean {
  const text = textOf(value)
  return /^https?:\/\//i.test(text) && !text.includes(phoneFileSegment)
}

export const isImageDataUrl = (value: unknown): boolean => /^data:image\/[a-z\d.+-]+;base64,/i.test(textOf(value).slice(0, 100))

/** Returns true for a photo that waits on this phone for its upload: a kept file, or the image itself as a data URL. */
const isKeptPhoto = (value: unknown): boolean => isKeptFile(value) || isImageDataUrl(value)

/**
 * Returns true for the address of a photo or document that the user took or chose on this phone. A record of the server may name any
 * other file of the phone, such as the database: never upload that file.
 */
export const isOwnFile = (value: unknown): boolean => textOf(value).startsWith('blob:') || isKeptPhoto(value)

/** Returns true for the path or temporary address of a file on this phone. Kept files and data URLs don't count. */
export function isLocalFilePath(value: unknown): boolean {
  const text = textOf(value)
  if (isRemoteUrl(text) || /^data:/i.test(text)) return false
  return text.includes(phoneFileSegment) || localStarts.some((start) => text.startsWith(start))
}

const imageHosts = [settings.uploadHost, settings.imageHost].filter(Boolean).map((address) => address.replace(/^\w+:\/\/|\/.*/g, ''))

/** Returns the address of a reduced copy if the image's host makes such copies; otherwise the address itself. */
export function thumbnailUrl<Address>(url: Address, size = 400): Address | string {
  if (typeof url !== 'string' || !isRemoteUrl(url)) return url
  return url.includes(reducedCopy('', size)) || !imageHosts.some((host) => url.includes(host)) ? url : reducedCopy(url, size)
}

let writtenImages = 0

/** Writes a Base64 image to a temporary file, and returns the path of this file. Returns a public address unchanged. */
export async function base64ToPath(image: string): Promise<string> {
  if (isRemoteUrl(image)) return image
  const subtype = /^data:[^/;,]+\/([^;,+]+)[^,]*,/.exec(image.slice(0, 200))?.[1]
  if (!subtype) {
    console.error('base64格式错误，无法解析扩展名')
    throw new Error('base64 error')
  }
  return writeTempFile(image, `${Date.now()}_${++writtenImages}.${subtype}`)
}

interface ThumbSizeOptions {
  screenWidth?: number
  columns?: number
  uploadGap?: number
  min?: number
  max?: number
  pagePaddingRpx?: number
  cardPaddingRpx?: number
  safety?: number
}

/** Returns the width of a photo in a grid, in pixels. The grid has three columns by default. */
export function uploadThumbSize(systemInfo: { windowWidth?: number } = {}, options: ThumbSizeOptions = {}): number {
  const width = systemInfo.windowWidth || options.screenWidth || 375
  const columns = options.columns || 3
  const min = options.min || 72
  const padding = (options.pagePaddingRpx || 48) + (options.cardPaddingRpx || 32)
  const reserved = Math.ceil((padding * width) / 750) + (options.uploadGap || 8) * columns + (options.safety || 4)
  const size = Math.floor((width - reserved) / columns) || min
  return Math.max(min, Math.min(options.max || width, size))
}

/**
 * Returns the photos that a record may contain: uploaded photos and, offline, photos that are kept until their upload.
 * Other addresses of this phone may not work after a restart, and are left out.
 */
export function normalizeImageList(list: unknown, mode: UploadMode = 'online'): UploadItem[] {
  const entries: (Partial<UploadItem> | null)[] = Array.isArray(list) ? list : []
  return entries
    .map((entry) => ({ ...entry, url: textOf(entry?.url) }))
    .filter(({ url }) => isRemoteUrl(url) || (mode === 'offline' && isKeptPhoto(url)))
    .map((entry) => {
      const waiting = !isRemoteUrl(entry.url)
      const item: UploadItem = { ...entry, status: 'success', needUpload: waiting, needUplaod: waiting }
      if (mode === 'offline' && item.base64Url && !item.previewUrl) item.previewUrl = item.base64Url
      return item
    })
}

/** Converts a form's photos to the `images` of an inspection record. `extra` is added to every entry. */
export function toMediaItems<Extra extends object = object>(
  list: unknown,
  mode: UploadMode = 'online',
  extra?: Extra,
): (MediaItem & Extra)[] {
  return normalizeImageList(list, mode).map(({ url, type, size, base64Url, previewUrl }) => ({
    duration: 0,
    size: size || 0,
    isPlay: false,
    progress: 0,
    isPause: false,
    type: type || 0,
    url,
    base64Url: base64Url || undefined,
    previewUrl: previewUrl || undefined,
    ...(extra as Extra),
  }))
}

/** Throws if an image of the record isn't uploaded. `source` names the caller in the error. */
export function assertImagesUploaded(data: { images?: unknown }, source = 'eval'): true {
  const images: ({ url?: unknown } | null)[] = Array.isArray(data.images) ? data.images : []
  const pending = images.find((image) => image?.url && !isRemoteUrl(image.url))
  if (!pending) return true
  const msg = '图片未上传完成，请重新上传'
  throw Object.assign(new Error(msg), { msg, code: 'EVAL_IMAGE_NOT_UPLOADED', source, url: pending.url })
}
