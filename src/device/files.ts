import { fromBase64, type PickedFile } from './fileContent'
import { pickWithInput } from './fileInput'
import { isTapFresh, tapOnceMore } from './freshTap'
import { readFile } from './readFile'
import { inShell } from './shell/bridge'

export type { PickedFile } from './fileContent'
export { readFile } from './readFile'

/** Writes a data URL, bare Base64 or a Blob to a temporary file, and returns the path of this file. */
export async function writeTempFile(content: string | Blob, name: string): Promise<string> {
  const blob = typeof content === 'string' ? decode(content) : content
  return URL.createObjectURL(new File([blob], name, { type: blob.type }))
}

function decode(text: string): Blob {
  const [, type = '', base64 = text] = /^data:([^;,]*)[^,]*,(.*)$/s.exec(text) ?? []
  return fromBase64(base64, type)
}

function loadImage(path: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject({ errMsg: 'getImageInfo:fail' })
    image.src = path
  })
}

function draw(image: HTMLImageElement, maxSide: number): HTMLCanvasElement {
  const scale = Math.min(1, maxSide / Math.max(image.naturalWidth, image.naturalHeight))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(image.naturalWidth * scale)
  canvas.height = Math.round(image.naturalHeight * scale)
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas
}

async function encode(canvas: HTMLCanvasElement, type: 'image/jpeg' | 'image/png', quality = 100): Promise<Blob> {
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality / 100))
  if (!content) throw { errMsg: 'compressImage:fail' }
  return content
}

interface Reduction {
  /** In per cent. */
  quality?: number
  /** In pixels. */
  maxSide?: number
}

/** Converts a picture to a JPEG of this quality, whose longer side has at most `maxSide` pixels. */
export async function reduceImage(path: string, { quality = 80, maxSide = Infinity }: Reduction = {}): Promise<Blob> {
  return encode(draw(await loadImage(path), maxSide), 'image/jpeg', quality)
}

/** Converts a picture as `reduceImage` does, and returns the path of a temporary file with the JPEG. */
export const compressImage = async (path: string, reduction?: Reduction): Promise<string> =>
  URL.createObjectURL(await reduceImage(path, reduction))

/**
 * Reduces a picture until a JPEG of this quality would have at most `maxBytes`. The result itself is a PNG, which keeps QR codes
 * sharp. A picture that is small enough is returned unchanged.
 */
export async function fitImage(path: string, { quality, maxBytes }: { quality: number; maxBytes: number }): Promise<string> {
  const image = await loadImage(path)
  let canvas = draw(image, Infinity)
  let { size } = await encode(canvas, 'image/jpeg', quality)
  if (size <= maxBytes) return path
  while (size > maxBytes) {
    canvas = draw(image, Math.max(canvas.width, canvas.height) * Math.min(0.95, Math.sqrt(maxBytes / size)))
    size = (await encode(canvas, 'image/jpeg', quality)).size
  }
  return URL.createObjectURL(await encode(canvas, 'image/png'))
}

interface FileChoice {
  count?: number
  /** Endings without the dot, such as "pdf"; an empty list allows any file. */
  endings?: string[]
}

/**
 * Lets the user choose documents or recordings. Returns an empty list if the user cancels. May return more than `count` files, because
 * the chooser only distinguishes between one and many.
 */
export const chooseFiles = ({ count = 1, endings = [] }: FileChoice = {}): Promise<PickedFile[]> =>
  pickWithInput({ count, accept: endings.map((ending) => `.${ending}`).join(',') })

/** Types that a browser may show in a window. HTML, SVG and other XML are excluded: their scripts would run as the app's own. */
const shownByBrowser = /^(image\/[^+;]+|application\/pdf|text\/plain)(;|$)/

/** Returns true if a document can probably be shown. Some phone browsers only download PDFs, and would leave an empty window open. */
export async function canShowDocument(path: string): Promise<boolean> {
  if (inShell) return true
  const { type } = await readFile(path)
  return shownByBrowser.test(type) && !(type.startsWith('application/pdf') && navigator.pdfViewerEnabled === false)
}

/** Shows a document in the phone's program for its type. A browser downloads documents that it can't show safely. */
export async function openDocument(path: string, name = 'document'): Promise<void> {
  if (inShell) return (await import('./shell/files')).openInShell(path, name)
  if (!(await canShowDocument(path))) return offerDownload(path, name)
  // No "noopener" here: the app has to notice whether the browser has refused the window. This is safe, because these documents run no
  // scripts.
  const open = () => isTapFresh() && window.open(path, '_blank')
  if (!open() && (await tapOnceMore('打开文件'))) open()
}

/** Saves a file where the user can find it. */
export async function saveFile(path: string, name: string): Promise<void> {
  if (inShell) await (await import('./shell/files')).keepDocument(path, name)
  else offerDownload(path, name)
}

export function offerDownload(path: string, name: string): void {
  const link = document.createElement('a')
  link.href = path
  link.download = name
  link.click()
}
