import { canShowDocument, openDocument, saveFile } from '@/device/files'
import { downloadFile } from '@/device/http'
import { toast, unescapeText, withBusy } from '@/runtime'
import { hasKnownEnding } from './fileKinds'
import { samePerson } from './session'

type FailureText = string | ((reason: string) => string)

export interface OpenFileTexts {
  name?: string
  /** Ending without the dot, for a name without an ending. */
  ending?: string | null
  busyText?: string
  /** Toast if the file can't be downloaded. If the text depends on the reason, pass a function. */
  failed?: FailureText
  openFailed?: FailureText
}

interface SaveFileTexts extends OpenFileTexts {
  /** Also opens the saved file if the phone can show this kind of file. */
  open?: boolean
  saved?: string
  saveFailed?: FailureText
}

/** Downloads a file and shows it in the phone's own viewer. After a failure, shows a toast and returns false. */
export async function openRemoteFile(url: string, texts: OpenFileTexts = {}): Promise<boolean> {
  const { busyText = '文件加载中', failed = (reason: string) => `文件加载失败${reason}`, openFailed = '无法打开文件' } = texts
  const name = nameHere(url, texts)
  const path = await download(url, busyText, failed)
  return !!path && attempt(() => openDocument(path, name), openFailed)
}

/** Downloads a file and saves it where the user can find it. A toast tells about success or failure. */
export async function saveRemoteFile(url: string, texts: SaveFileTexts = {}): Promise<boolean> {
  const { busyText = '下载中', failed = '下载失败', saved = '下载成功', saveFailed = '保存失败', openFailed = '文件打开失败' } = texts
  const name = nameHere(url, texts)
  const path = await download(url, busyText, failed)
  if (!path || !(await attempt(() => saveFile(path, name), saveFailed))) return false
  void toast(saved, { icon: 'success' })
  return !texts.open || attempt(async () => (await canShowDocument(path)) && openDocument(path, name), openFailed)
}

/** Returns a file name without folders: users choose these names, and a name must not lead into another folder. */
const plainName = (name = '') => name.split(/[\\/]/).pop()!

const endingOf = (name: string) => /\.\d*[a-z][a-z\d]*$/i.exec(name)?.[0] ?? ''

function nameHere(url: string, { name, ending }: OpenFileTexts): string {
  const stored = plainName(fileNameOf(url))
  const told = plainName(name) || stored
  const further = ending ? `.${plainName(ending)}` : endingOf(stored)
  // Phones choose the program for a file by its ending, so a name without a known ending gets one if possible.
  const isWhole = hasKnownEnding(told) || told.toLowerCase().endsWith(further.toLowerCase())
  return isWhole || (endingOf(told) && !hasKnownEnding(further)) ? told : told + further
}

async function download(url: string, busyText: string, failed: FailureText): Promise<string | undefined> {
  let path: string | undefined
  const came = await attempt(
    () =>
      withBusy(busyText, async () => {
        const { statusCode, tempFilePath } = await downloadFile({ url })
        if (statusCode !== 200) throw new Error(`HTTP ${statusCode}`)
        path = tempFilePath
      }),
    failed,
  )
  return came ? path : undefined
}

/** Returns true if `work` succeeds, and shows a toast if it fails. After a change of account, returns false without a toast. */
async function attempt(work: () => Promise<unknown>, failed: FailureText): Promise<boolean> {
  const stillHere = samePerson()
  try {
    await work()
    return stillHere()
  } catch (error) {
    console.error('[download]', error)
    const { errMsg, message } = (error ?? {}) as { errMsg?: string; message?: string }
    if (stillHere()) void toast(typeof failed === 'string' ? failed : failed(errMsg ?? message ?? ''))
    return false
  }
}

/**
 * Returns the file name at the end of an address, without a suffix such as "!400!400", which asks the storage for a smaller picture.
 */
export function fileNameOf(url: string): string {
  return unescapeText(
    url
      .split(/[?#]/)[0]
      .split('/')
      .pop()!
      .replace(/(!\d+)+$/, ''),
  )
}
