import { withStoragePermission } from '@/common/permission/permissionServices'
import type { PickedImage } from '@/common/photos/pickPhotos'
import { samePerson } from '@/common/utils/session'
import { inShell } from '@/config/inShell'
import { chooseFiles, type PickedFile } from '@/device/files'
import { busy, toast } from '@/runtime'
import { endingOf } from './oss/extension'
import { uploadToOss, UploadFailure, type UploadedFile } from './oss/oss'

export const documentEndings = ['docx', 'doc', 'txt', 'xlsx', 'xls', 'pptx', 'ppt', 'pdf', 'zip', 'rar']
/** Endings of pictures that are uploaded as documents. */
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

/**
 * Largest file in bytes that a phone package uploads. A file goes to the phone's own HTTP as text, which takes four times the file's
 * size in memory: with a larger file, the system would end the app.
 */
const largestInShell = 100 * 1024 * 1024

interface DocumentChoice {
  count?: number
  /** Allowed file endings, without the dot. */
  endings?: string[]
  /** In bytes. A phone package allows `largestInShell` at most. */
  maxSize?: number
  /** Toast if the file chooser doesn't open. */
  notOpened?: string
  /** Toast if the user chooses more files than `count`. The surplus files are left out. */
  tooMany?: string
}

/** Lets the user choose files, such as documents or recordings. Returns an empty list if no allowed file was chosen. */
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
  const limit = inShell ? Math.min(maxSize, largestInShell) : maxSize
  const allowed = known.filter(({ size }) => size <= limit)
  if (known.length < files.length) void toast(`仅支持${endings.join('、')}`)
  else if (allowed.length < known.length) void toast('文件大小超出限制')
  if (allowed.length > count) void toast(tooMany)
  return allowed.slice(0, count)
}

interface UploadedBatch<File> {
  uploaded: UploadedFile[]
  failed: File[]
  /** A toast has already told the user why a file failed. */
  toastShown: boolean
}

interface UploadOptions {
  /** The first failure ends the batch, and `uploaded` is empty. */
  allOrNothing?: boolean
  /** Like `allOrNothing`, but all files are uploaded at the same time. `uploaded` keeps the order of the files. */
  together?: boolean
  /** The first failure ends the batch, and `uploaded` has the files before the failed file. */
  untilFailure?: boolean
  /** Overlay of the calling page (`useBusy`). Needed if another page, such as a camera, may still be on top. */
  cover?: typeof busy
}

/** Uploads files or photos under the overlay "上传中", one after the other unless `together` is set. */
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
