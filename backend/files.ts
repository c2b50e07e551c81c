import type { Handler } from 'hono'
import { collection } from './collection'
import { noticeDocument, ringingTone } from './documents'

interface StoredFile {
  /** Path below "/oss/group1", with a leading "/". */
  path: string
  type: string
  content: string | Uint8Array<ArrayBuffer>
}

const types: Record<string, string> = {
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  pdf: 'application/pdf',
  wav: 'audio/wav',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  txt: 'text/plain; charset=UTF-8',
  html: 'text/html; charset=UTF-8',
  xml: 'text/xml',
}

export const typeOf = (name: string) => types[name.split('.').pop()!.toLowerCase()] ?? 'application/octet-stream'

/** Returns the address of a demo file. Replies put the host before this address. */
export const demoFile = (name: string) => `/oss/group1/demo/${name}`

const drawings = import.meta.glob<string>('./files/*.svg', { eager: true, query: '?raw', import: 'default' })

const recordings = import.meta.glob<string>('./files/*.mp4', { eager: true, query: '?inline', import: 'default' })

const drawing = (name: string) => drawings[`./files/${name}.svg`]

/** Returns the content of a file that the build has turned into a data URL. */
const contentOf = (address: string) => Uint8Array.from(Buffer.from(address.slice(address.indexOf(',') + 1), 'base64'))

/** Demo files by their paths below "/oss/group1". */
const demoFiles: Record<string, StoredFile['content']> = {
  ...Object.fromEntries(Object.entries(drawings).map(([path, text]) => [path.replace('./files/', '/demo/'), text])),
  ...Object.fromEntries(Object.entries(recordings).map(([path, address]) => [path.replace('./files/', '/demo/'), contentOf(address)])),
  '/demo/锦绣江南花园三期业主大会公告.pdf': noticeDocument(),
  '/demo/锦绣江南&桂语听澜轩联合公告.pdf': noticeDocument(),
  '/demo/上门回访录音（陈慕华）.wav': ringingTone(),
  '/demo/3幢2单元层门外观.svg': drawing('demo-lift-door'),
  '/demo/3幢曳引机现场.jpg': drawing('demo-lift-machine'),
  '/demo/印刷费收据.jpg': drawing('demo-paper-1'),
  '/demo/表决票打样.jpg': drawing('demo-paper-2'),
  '/demo/横幅送货单.jpg': drawing('demo-paper-3'),
  // The app knows these addresses: covers of service orders without a picture of their own, and the badge of party members.
  '/app/assets/images/yzdh.png': drawing('demo-community'),
  '/app/assets/images/wjdc.png': drawing('demo-paper-2'),
  '/app/assets/images/cjcy1.png': drawing('demo-lift-panel'),
  '/app/assets/images/dhkf.png': drawing('demo-paper-1'),
  '/pc/assets/images/party-merber-yellow.png': drawing('piece-party'),
}

export const storedFiles = collection<StoredFile>(() =>
  Object.entries(demoFiles).map(([path, content]) => ({
    path,
    type: typeof content === 'string' ? types.svg! : typeOf(path),
    content,
  })),
)

/**
 * Headers for stored files that can contain scripts. Opened as a page, such a file runs in a sandbox and can't reach the app's
 * session. A drawing still shows as a picture.
 */
const sandboxed = (type: string): Record<string, string> => (/svg|html|xml/.test(type) ? { 'Content-Security-Policy': 'sandbox' } : {})

/** Returns the requested bytes of a file, or undefined for the whole file. Players need this to start in the middle of a recording. */
function partOf(content: StoredFile['content'], asked = '') {
  const [, from = '', to] = /^bytes=(\d+)-(\d*)$/.exec(asked) ?? []
  const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content
  const end = Math.min(Number(to || Infinity), bytes.length - 1)
  if (!from || Number(from) > end) return undefined
  return { content: bytes.slice(Number(from), end + 1), range: `bytes ${from}-${end}/${bytes.length}` }
}

/** Serves a stored file, also when its address asks for a smaller picture ("!100!100"). */
export const storedFile: Handler = (c) => {
  const path = decodeURIComponent(new URL(c.req.url).pathname)
    .replace('/oss/group1', '')
    .replace(/!\d+!\d+$/, '')
  const file = storedFiles.find((stored) => stored.path === path)
  if (!file) return c.notFound()
  const headers = { 'Content-Type': file.type, 'Cache-Control': 'max-age=86400', 'Accept-Ranges': 'bytes', ...sandboxed(file.type) }
  const part = partOf(file.content, c.req.header('Range'))
  return part ? c.body(part.content, 206, { ...headers, 'Content-Range': part.range }) : c.body(file.content, 200, headers)
}
