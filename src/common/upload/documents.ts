import { withStoragePermission } from '@/common/permission/permissionServices'
import type { PickedImage } from '@/common/photos/pickPhotos'
import { samePerson } from '@/common/utils/session'
import { chooseFiles, type PickedFile } from '@/device/files'
import { busy, toast } from '@/runtime'
import { endingOf } from './oss/extension'
import { uploadToOss, UploadFailure, type UploadedFile } from './oss/oss'

export const documentEndings = ['docx', 'doc', 'txt', 'xlsx', 'xls', 'pptx', 'ppt', 'pdf', 'zip', 'rar']
/** Of pictures that go up as files. */
export const pictureEndings = ['jpg', 'jpeg', 'png', 'gif', 'bmp', 'webp', 'ico', 'svg', 'tiff', 'tif']
export const recordingEndings = [
  'wav',
  'aiff',
  'mp3',
  'flac',
  'aac',
  'ogg',
  'wma',
  'm4a',
  'opus',
  'amr',
  'mid',
  'midi',
  'ape',
  'alac',
  'ra',
  'rm',
  'caf',
  'au',
  'voc',
]

interface DocumentChoice {
  count?: number
  /** Without the point. */
  endings?: string[]
  /** In bytes. */
  maxSize?: number
  /** Said when the chooser doesn't open. */
  notOpened?: string
  /** Said in place of the usual words when more were chosen than `count`; the surplus is left out. */
  tooMany?: string
}

/** Lets the user choose documents or recordings; an empty list when there are none. */
export async function chooseDocuments({
  count = 1,
  endings = [],
  maxSize = Infinity,
  notOpened = '选择文件失败，请重试',
  tooMany = `一次最多选择 ${count} 个文件`,
}: DocumentChoice = {}): Promise<PickedFile[]> {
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
  if (allowed.length > count) void toast(tooMany)
  return allowed.slice(0, count)
}

export interface UploadedBatch<File> {
  uploaded: UploadedFile[]
  failed: File[]
  /** The user knows already why a file was refused. */
  toastShown: boolean
}

interface UploadOptions {
  /** The first failure ends the batch, and nothing of it counts. */
  allOrNothing?: boolean
  /** The same, with all files under way at once; they are listed in the order given. */
  together?: boolean
  /** The first failure ends the batch; what came before it counts. */
  untilFailure?: boolean
  /** That of the asking page (`useBusy`), where another one may still be on top, as a camera is. */
  cover?: typeof busy
}

/** Uploads files or photos under the overlay "上传中", one after the other unless they go `together`. */
export async function uploadDocuments<File extends PickedFile | PickedImage>(
  files: File[],
  folder: string,
  { allOrNothing, together, untilFailure, cover = busy }: UploadOptions = {},
): Promise<UploadedBatch<File>> {
  const batch: UploadedBatch<File> = { uploaded: [], failed: [], toastShown: false }
  const stillHere = samePerson()

  async function upload(file: File): Promise<UploadedFile> {
    try {
      return await uploadToOss({ ...file, url: 'url' in file ? file.url : file.path }, folder, undefined, stillHere)
    } catch (failure) {
      console.error('upload failed:', failure)
      batch.failed.push(file)
      batch.toastShown ||= failure instanceof UploadFailure && failure.toastShown
      throw failure
    }
  }

  const overlay = cover('上传中')
  try {
    if (together) return { ...batch, uploaded: await Promise.all(files.map(upload)) }
    for (const file of files) {
      await upload(file).then(
        (stored) => batch.uploaded.push(stored),
        (failure) => {
          if (allOrNothing || untilFailure) throw failure
        },
      )
    }
    return batch
  } catch {
    return untilFailure ? batch : { ...batch, uploaded: [] }
  } finally {
    overlay.end()
  }
}
