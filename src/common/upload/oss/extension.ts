/** A file on this phone, as returned by pickers and cameras. */
export interface UploadableFile {
  url: string
  name?: string
  originName?: string
  /** A MIME type, or a kind such as "image". */
  type?: string
}

const endings: Record<string, string> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/gif': 'gif',
  'image/webp': 'webp',
  'image/svg+xml': 'svg',
  'image/bmp': 'bmp',
  'application/pdf': 'pdf',
  'application/msword': 'doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
  'application/vnd.ms-powerpoint': 'ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': 'pptx',
  'text/plain': 'txt',
  'text/html': 'html',
  'application/json': 'json',
  'application/zip': 'zip',
  'application/x-rar-compressed': 'rar',
  'audio/mpeg': 'mp3',
  'audio/wav': 'wav',
  'audio/mp4': 'm4a',
  'audio/x-m4a': 'm4a',
  'audio/aac': 'aac',
  'audio/ogg': 'ogg',
  'audio/webm': 'webm',
  'video/mp4': 'mp4',
  'video/quicktime': 'mov',
  'video/x-msvideo': 'avi',
  'video/x-matroska': 'mkv',
}

/** Returns the ending for a stored file's name, with the dot: from the file's own name, else its type, else its address. */
export function resolveUploadExtension({ name, originName, type = '', url }: UploadableFile): string {
  const fromName = endingOf(name || originName || '')
  return `.${fromName || endings[type] || endingOfAddress(url, type) || 'png'}`
}

/** Returns the ending of a file name in lower case, without the dot. The ending stops at `?`, `#` and `%`, as in an address. */
export const endingOf = (name: string) => (name.includes('.') ? name.split('.').pop()!.split(/[?#%]/)[0].toLowerCase() : '')

function endingOfAddress(url = '', type: string): string {
  if (url.startsWith('data:')) {
    const subtype = /^data:[^;,]*\/([^;,/]+)/.exec(url.slice(0, 200))?.[1]?.toLowerCase() ?? ''
    return subtype.includes('svg+xml') ? 'svg' : subtype
  }
  if (url.startsWith('blob:')) return type.startsWith('image/') ? type.slice(6).toLowerCase().replace('jpeg', 'jpg') : ''
  return endingOf(url.split('/').pop()!.split('?')[0])
}
