import type { WjAnsweredItem, WjFile } from '@/common/api/questionnaires'
import { parseJson } from '@/common/utils/parseJson'
import { isImageFileName } from '@/common/utils/utils'
import { itemTypes } from '@/features/questionnaire/formAnswers'

/** An answer in the form in which it is shown. At most one field is set; none if the question wasn't answered. */
interface ShownAnswer {
  text?: string
  photos?: string[]
  videos?: string[]
  files?: WjFile[]
  signature?: string
}

const signature = 21
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value])
const isVideoName = (name: string) => /\.(mp4|mpe?g|dat|asf|avi|rm|rmvb|mov|wmv|flv|mkv|m3u8)/i.test(name)

/** Returns an answer in the form in which it is shown. The first of several files decides how all of them are shown. */
export function shownAnswer({
  formItemType,
  formItemText,
  formItemValue,
}: Pick<WjAnsweredItem, 'formItemType' | 'formItemText' | 'formItemValue'>): ShownAnswer {
  const texts = listOf(formItemText)
    .filter((text) => text !== null && text !== undefined && text !== '')
    .map(String)
  const [first] = texts
  if (first === undefined) return {}
  if (formItemType === signature) return { signature: first }
  if (formItemType !== itemTypes.files) return { text: texts.join('、') }
  if (isImageFileName(first)) return { photos: texts }
  if (isVideoName(first)) return { videos: texts }
  return { files: filesIn(formItemValue) }
}

const filesIn = (value: unknown) => (listOf(parseJson(String(value))) as WjFile[]).filter((file) => file?.url)
