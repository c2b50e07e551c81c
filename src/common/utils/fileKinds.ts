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

/** What attachments are sorted by. */
export const fileIconExtensions = [...pictures, ...Object.keys(documents)]

/** How an attachment is shown among other files. Undefined for a picture, which is shown itself. */
export function fileIcon(extension: string): { icon: string; color: string } | undefined {
  const ending = extension.toLowerCase()
  if (pictures.includes(ending)) return undefined
  const [glyph, color] = documents[ending] ?? documents.txt!
  return { icon: glyphClass(glyph), color }
}
