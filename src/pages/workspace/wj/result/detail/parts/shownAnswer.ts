import type { WjAnsweredItem, WjFile } from '@/common/api/questionnaires'
import { parseJson } from '@/common/utils/parseJson'
import { isImageFileName } from '@/common/utils/utils'
import { itemTypes } from '@/features/questionnaire/formAnswers'

/** One of them has something in it; none: nothing was answered. */
export interface ShownAnswer {
  text?: string
  photos?: string[]
  videos?: string[]
  files?: WjFile[]
  signature?: string
}

const signature = 21
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value])
const isVideoName = (name: string) => /\.(mp4|mpe?g|dat|asf|avi|rm|rmvb|mov|wmv|flv|mkv|m3u8)/i.test(name)

/** How an answer is shown. The first of several files decides for all of them. */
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
