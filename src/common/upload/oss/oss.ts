import { fetchTempCode } from '@/common/api/material'
import type { RequestConfig } from '@/common/utils/request'
import { isOwnFile, isRemoteUrl } from '@/common/utils/imageTools'
import { isBusyServer, isTimeout, mayWorkLater, type RequestFailure } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { settings } from '@/config/settings'
import { readFile, writeTempFile } from '@/device/files'
import { uploadFile } from '@/device/http'
import { randomId } from '@/device/randomId'
import { toast } from '@/runtime'
import { resolveUploadExtension, type UploadableFile } from './extension'

export type { UploadableFile } from './extension'

export interface UploadedFile {
  md5: string
  /** The file's public address. */
  url: string
  path: string
  originName?: string
  filename: string
  size: number
  type?: string
}

interface UploadAnswer {
  retcode: number
  message?: string
  md5: string
  domain: string
  path: string
  size: number
}

/** Toast after a change of account: an upload that one user has begun isn't sent under the name of the next user. */
export const unsentForOther = '账号已变更，未完成的上传没有保存'

/** Reason why a file wasn't uploaded. */
export class UploadFailure extends Error {
  /** Text for the user, unless a toast has been shown already. */
  readonly msg = '上传失败，请重试'

  constructor(
    message: string,
    /** A toast has already told the user. */ readonly toastShown = false,
    /** A request got lost, or the server failed or was too busy: a later try may help. */ readonly isLost = false,
    /** The request got lost by a timeout: a second try at once would keep the user waiting. */ readonly isTimeout = false,
  ) {
    super(message)
  }

  get __toastHandled() {
    return this.toastShown
  }
}

/** Failure if the file is too large for the storage: no later try helps. */
export class FileTooLarge extends UploadFailure {}

/** Returns the code that permits an upload. Each upload needs a fresh code. */
export const fetchUploadCode = async (config?: RequestConfig): Promise<string> => (await fetchTempCode(config)).data

/**
 * Uploads a file to a folder of the object storage. If a request gets lost, or the server fails or is too busy, tries a second time.
 * After a timeout it doesn't, because the user has already waited long. Rejects with an UploadFailure, also if the account has changed
 * meanwhile: the file must not be saved under the new account. A toast then tells the user.
 * `stillHere`: for several files, or to repeat an upload, call `samePerson()` before the first upload and pass the result. After a
 * change of account no further file is sent.
 * `tries`: 1 for no second try.
 * `tellsLoss`: false if the form keeps the file after a lost request or a server failure. No toast then asks the user to try again.
 */
export async function uploadToOss(
  file: UploadableFile,
  folder = '',
  pathType = 'default',
  stillHere = samePerson(),
  tries = 2,
  tellsLoss = true,
): Promise<UploadedFile> {
  needAuthor(stillHere)
  if (!isOwnFile(file.url) && !isRemoteUrl(file.url)) throw new UploadFailure('not a file that the user has chosen')
  const showErrorToast = (failure: RequestFailure) => !mayWorkLater(failure) || (tellsLoss && (tries === 1 || isTimeout(failure)))
  try {
    return await uploadOnce(file, folder, pathType, stillHere, showErrorToast)
  } catch (failure) {
    const { isLost, isTimeout: tookTooLong } = failure as UploadFailure
    if (tries === 1 || !isLost || tookTooLong) throw failure
    return uploadToOss(file, folder, pathType, stillHere, tries - 1, tellsLoss)
  }
}

async function uploadOnce(
  file: UploadableFile,
  folder: string,
  pathType: string,
  stillHere: () => boolean,
  showErrorToast: (failure: RequestFailure) => boolean,
): Promise<UploadedFile> {
  const code = await fetchUploadCode({ showErrorToast }).catch((failure) => {
    throw new UploadFailure('get temp code failed', !!failure?.__toastHandled, mayWorkLater(failure), isTimeout(failure))
  })
  if (!code) throw new UploadFailure('get temp code error')
  const filename = randomId() + resolveUploadExtension(await withContentType(file))
  const answer = await sendFile(file.url, filename, {
    scene: 'tamber',
    filename,
    path: pathType === 'default' ? `/${folder}` : `/${pathType}/${folder}`,
    code,
    output: 'json',
    'Content-Type': '',
  }).finally(() => needAuthor(stillHere))
  if (answer.retcode !== 0) {
    void toast(`上传失败：${answer.message ?? ''}`)
    throw new UploadFailure(answer.message ?? '', true)
  }
  const { md5, domain, path, size } = answer
  return { md5, url: domain + path, path, originName: file.name, filename, size, type: file.type }
}

function needAuthor(stillHere: () => boolean): void {
  if (stillHere()) return
  void toast(unsentForOther)
  throw new UploadFailure('another person uses the app', true)
}

/** Returns this month's folder for working files: "date/202503/…". */
export function monthFolder(folder: string): string {
  const today = new Date()
  return `date/${today.getFullYear()}${String(today.getMonth() + 1).padStart(2, '0')}/${folder}`
}

async function sendFile(address: string, fileName: string, formData: Record<string, string>): Promise<UploadAnswer> {
  const url = `${settings.uploadHost}/oss/upload`
  let status = 0
  try {
    // Some photos kept without a network are data URLs until they are written to a file.
    const filePath = /^data:/i.test(address) ? await writeTempFile(address, fileName) : address
    const { statusCode, data } = await uploadFile({ url, filePath, name: 'file', fileName, formData })
    status = statusCode
    if (status === 413 || status >= 500 || isBusyServer(status)) throw new Error(`status ${status}`)
    const answer = JSON.parse(data) as UploadAnswer | null
    if (answer) return answer
  } catch (error) {
    const reason = `upload failed: ${(error as { errMsg?: string })?.errMsg ?? error}`
    if (status === 413) throw new FileTooLarge(reason)
    const isRefused = status >= 400 && status < 500 && !isBusyServer(status)
    throw new UploadFailure(reason, false, !isRefused, isTimeout(error))
  }
  throw new UploadFailure('upload response missing data')
}

/** Adds the type of the content to a file without a name, such as a photo of the app's own camera: the type decides the ending. */
async function withContentType(file: UploadableFile): Promise<UploadableFile> {
  if (file.name || file.originName || !file.url.startsWith('blob:')) return file
  const content = await readFile(file.url).catch(() => undefined)
  return { ...file, type: content?.type || file.type }
}
