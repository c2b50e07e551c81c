import { glyphClass } from './glyphs'

const pictures = ['png', 'jpg', 'jpeg', 'bmp', 'gif']
const documents: Record<string, [glyph: string, color: string]> = {
  doc: ['zicon-word', '#7ec9ff'],
  docx: ['zicon-word', '#7ec9ff'],
  xls: ['zicon-xls', '#64d198'],
  xlsx: ['zicon-xls', '#64d198'],
  ppt: ['zicon-ppt', '#f88579'],
  pptx: ['zicon-ppt', '#f88579'],
  pdf: ['zicon-pdf', '#f74767'],
  txt: ['zicon-wenjian', '#999999'],
}

/** Returns the icon of an attachment; undefined for png, jpg, bmp and gif, which are shown themselves. */
export function fileIcon(extension: string): { icon: string; color: string } | undefined {
  const ending = extension.toLowerCase()
  if (pictures.includes(ending)) return undefined
  const [glyph, color] = documents[ending] ?? documents.txt!
  return { icon: glyphClass(glyph), color }
}

interface PictureNames {
  endings?: string[]
  /** The ending may stand anywhere in the name, as in "photo.jpg!400!400", the address of a smaller copy. */
  anywhere?: boolean
}

/** Returns true for the name or address of a picture. */
export function isPicture(name: string, { endings = pictures, anywhere = false }: PictureNames = {}): boolean {
  const written = name.toLowerCase()
  return anywhere ? endings.some((ending) => written.includes(`.${ending}`)) : endings.includes(written.split('.').pop()!)
}

/** Returns true if a name has the ending of a picture or a known document. A name such as "V2.1" has no such ending. */
export const hasKnownEnding = (name: string) => isPicture(name, { endings: [...pictures, ...Object.keys(documents)] })

/** Splits attachments into pictures, which are shown themselves, and all other files. */
export const partPictures = <File extends { url: string }>(
  files: File[] | null | undefined,
  isImage: (file: File) => boolean = ({ url }) => isPicture(url ?? ''),
) => ({ images: (files ?? []).filter((file) => isImage(file)), files: (files ?? []).filter((file) => !isImage(file)) })
