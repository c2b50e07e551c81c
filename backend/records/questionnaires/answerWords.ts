import type { WjAnsweredItem, WjAnswerValue, WjFile, WjFormItem } from '@/common/api/questionnaires'
import { itemsOf } from './forms'
import type { Result } from './results'

/** The answers with their questions, as they came and in words. What isn't stored isn't there. */
export const answeredItems = ({ projectKey, answers }: Result): WjAnsweredItem[] =>
  answers.flatMap(({ formItemId, formItemValue }) => {
    const item = itemsOf({ projectKey }).find((other) => other.formItemId === formItemId)
    return item
      ? [{ formItemId, formItemValue, formItemText: wordsOf(item, formItemValue), formItemLabel: item.label, formItemType: item.type }]
      : []
  })

const files = 8
const choices = [4, 5, 6, 15]

/** Of files their addresses. */
function wordsOf({ type, expand }: WjFormItem, value: WjAnswerValue): string | string[] {
  if (value === null || value === '') return ''
  if (type === files) return (JSON.parse(String(value)) as WjFile[]).map(({ url }) => url)
  // Where nothing is written beside "other", several choices end with an empty text.
  const wordOf = (one: string | number) =>
    (choices.includes(type) && expand?.options?.find((option) => option.value === (one || 0))?.label) || String(one)
  return Array.isArray(value) ? value.map(wordOf).join('、') : wordOf(value)
}
