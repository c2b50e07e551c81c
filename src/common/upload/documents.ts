import { withStoragePermission } from '@/common/permission/permissionServices'
import type { PickedImage } from '@/common/photos/pickPhotos'
import { chooseFiles, type PickedFile } from '@/device/files'
import { busy, toast } from '@/runtime'
import { endingOf } from './oss/extension'
import { storeFile, UploadFailure, type UploadedFile } from './oss/oss'

export const documentEndings = ['docx', 'doc', 'txt', 'xlsx', 'xls', 'pptx', 'ppt', 'pdf', 'zip', 'rar']
export const recordingEndings = [
  'wav', 'aiff', 'mp3', 'flac', 'aac', 'ogg', 'wma', 'm4a', 'opus', 'amr', 'mid', 'midi', 'ape', 'alac', 'ra', 'rm', 'caf', 'au', 'voc',
]

interface DocumentChoice {
  count?: number
  /** Without the point. */
  endings?: string[]
  /** In bytes. */
  maxSize?: number
  /** Said when the chooser doesn't open. */
  notOpened?: string
  /** Said when more were chosen than `count`; the surplus is left out. */
  tooMany?: string
}

/** Lets the user choose documents or recordings; an empty list when there are none. */
export async function chooseDocuments({ count = 1, endings = [], maxSize = Infinity, notOpened = '选择文件失败，请重试', tooMany }: DocumentChoice = {}): Promise<PickedFile[]> {
  const files = await new Promise<PickedFile[]>((resolve, reject) => {
    withStoragePermission(() => void chooseFiles({ count, endings }).then(resolve, reject)).catch(() => resolve([]))
  }).catch((error) => {
    console.error('choosing files failed:', error)
    void toast(notOpened)
    return []
  })
  const allowedEndings = endings.map((ending) => ending.toLowerCase())
  const known = files.filter(({ name }) => !endings.length || allowedEndings.includes(endingOf(name)))
  const allowed = known.filter(({ size }) => size <= maxSize)
  if (known.length < files.length) void toast(`仅支持${endings.join('、')}`)
  else if (allowed.length < known.length) void toast('文件大小超出限制')
  if (tooMany && allowed.length > count) void toast(tooMany)
  return allowed.slice(0, count)
}

export interface UploadedBatch<File> {
  uploaded: UploadedFile[]
  failed: File[]
  /** The user knows already why a file was refused. */
  toastShown: boolean
}

interface UploadOptions {
  allOrNothing?: boolean
  /** That of the asking page (`useBusy`), where another one may still be on top, as a camera is. */
  cover?: typeof busy
}

/** Uploads files or photos one after the other under the overlay "上传中"; `allOrNothing` stops at the first that fails. */
export async function uploadDocuments<File extends PickedFile | PickedImage>(files: File[], folder: string, { allOrNothing = false, cover = busy }: UploadOptions = {}): Promise<UploadedBatch<File>> {
  const batch: UploadedBatch<File> = { uploaded: [], failed: [], toastShown: false }
  const overlay = cover('上传中')
  try {
    for (const file of files) {
      try {
        batch.uploaded.push(await storeFile({ ...file, url: 'url' in file ? file.url : file.path }, folder))
      } catch (failure) {
        console.error('upload failed:', failure)
        batch.failed.push(file)
        batch.toastShown ||= failure instanceof UploadFailure && failure.toastShown
        if (allOrNothing) return { ...batch, uploaded: [] }
      }
    }
    return batch
  } finally {
    overlay.end()
  }
}
