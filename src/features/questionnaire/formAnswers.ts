import type { WjAnswerValue, WjFile, WjFormItem, WjItemAnswer } from '@/common/api/questionnaires'
import { alike } from '@/common/utils/copy'
import { parseJson } from '@/common/utils/parseJson'

/** Types of items that staff see. Items of other types, such as a signature, are only for the resident. */
export const itemTypes = {
  line: 1,
  lines: 2,
  phone: 18,
  sheet: 4,
  choice: 5,
  plainChoice: 15,
  several: 6,
  heading: 7,
  files: 8,
  slider: 10,
  stars: 16,
  time: 11,
  date: 12,
}

/** Value of the option that takes free text. */
export const other = 0

/**
 * Item with its answer. Depending on the type of the item, `text` holds the free text beside the option "other", the words on the
 * button that opens a choice, or the list of files that is shown. Some types don't use `text`.
 */
export interface AnsweredItem extends WjFormItem {
  value: WjAnswerValue | WjFile[]
  text: unknown
}

export type Answered = Pick<AnsweredItem, 'value' | 'text'>

/** Uploaded file as shown on the list. */
export interface ShownFile {
  name: string
  url: string
  size: number
  type: string | number
}

export const photoType = 'image/*'

/** Returns these files as the answer to an item. `value` and `text` list the same files. */
export const answerOfFiles = (files: ShownFile[]): { value: WjFile[]; text: ShownFile[] } => ({
  value: files.map(({ name, url }) => ({ fileName: name, url })),
  text: files.map(({ name, url, size, type }) => ({ name, url, size, type, duration: 0, isPlay: false, progress: 0, isPause: false })),
})

/** Returns the items that staff see, each with the answer with which the item begins. */
export const formItems = (items: WjFormItem[], writeData?: WjItemAnswer[]): AnsweredItem[] =>
  items
    .filter(({ type }) => Object.values(itemTypes).includes(type))
    .map((item) => ({
      ...item,
      ...getItemObj(
        item,
        writeData?.find(({ formItemId }) => alike(formItemId, item.formItemId)),
        !writeData,
      ),
    }))

const isEmpty = (value: unknown) => value === null || value === undefined || value === ''

/**
 * Returns the answer with which an item begins. Drops the server's text if a change of the value wouldn't update it: the old text
 * would be sent with the new value. A slider without a saved answer begins at 0 in a new form, and stays without an answer in a
 * correction.
 */
export function getItemObj({ type, expand }: Pick<WjFormItem, 'type' | 'expand'>, saved?: WjItemAnswer, isNew = false): Answered {
  const isSlider = type === itemTypes.slider
  if (!saved) return isSlider && isNew ? { value: 0, text: 0 } : { value: null, text: null }
  const { formItemValue: value = null, formItemText: text = null } = saved
  // The number 2 is an option, the text "2" was typed.
  const isOption = (one: unknown) => (expand?.options ?? []).some((option) => option.value === one)
  switch (type) {
    case itemTypes.sheet:
    case itemTypes.time:
    case itemTypes.date:
    case itemTypes.heading:
      return { value, text }
    case itemTypes.choice:
      if (isEmpty(value)) return { value: null, text: '' }
      return isOption(value) ? { value, text: '' } : { value: other, text: value }
    case itemTypes.several: {
      const chosen = Array.isArray(value) ? value : []
      const typed = chosen.filter((one) => !isOption(one)).pop()
      return typed === undefined ? { value: chosen, text: '' } : { value: [...chosen.filter((one) => one !== typed), other], text: typed }
    }
    case itemTypes.files: {
      const files = parseJson(String(value ?? ''))
      return Array.isArray(files)
        ? answerOfFiles((files as WjFile[]).map(({ fileName, url }) => ({ name: fileName, url, size: 0, type: 0 })))
        : { value, text }
    }
    default:
      return { value, text: isSlider && value !== null ? 0 : null }
  }
}

/**
 * Converts the value on the page to the value to send: free text replaces the option "other", and files become JSON text. If the
 * result is null or an empty text, the value on the page is sent unchanged.
 */
function relValue({ type, value, text }: AnsweredItem): WjAnswerValue {
  if (type === itemTypes.choice && value === other) return text as string
  if (type === itemTypes.several && Array.isArray(value) && (value as WjAnswerValue[]).includes(other)) {
    return [...(value as (string | number)[]).filter((one) => one !== other), (text as string | null) ?? '']
  }
  return type === itemTypes.files && Array.isArray(value) ? JSON.stringify(value) : null
}

/** Returns the answers to send: the answers on the page, then saved answers that the page doesn't show. */
export function answersToSend(items: AnsweredItem[], writeData: WjItemAnswer[] = []): WjItemAnswer[] {
  const shown = items.map((item): WjItemAnswer => {
    const derived = relValue(item)
    return {
      formItemId: item.formItemId,
      formItemValue: isEmpty(derived) ? (item.value as WjAnswerValue) : derived,
      formItemText: item.text,
    }
  })
  const hidden = writeData.filter(({ formItemId }) => !items.some((item) => alike(item.formItemId, formItemId)))
  return [...shown, ...hidden.map(({ formItemId, formItemValue, formItemText }) => ({ formItemId, formItemValue, formItemText }))]
}
