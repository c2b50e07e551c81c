import type { WjAnsweredItem, WjAnswerValue, WjFile, WjFormItem } from '@/common/api/questionnaires'
import { itemsOf } from './forms'
import type { Result } from './results'

/** Returns the answers with their questions, as stored and as text. Questions without a stored answer are left out. */
export const answeredItems = ({ projectKey, answers }: Result): WjAnsweredItem[] =>
  answers.flatMap(({ formItemId, formItemValue }) => {
    const item = itemsOf({ projectKey }).find((other) => other.formItemId === formItemId)
    return item
      ? [{ formItemId, formItemValue, formItemText: wordsOf(item, formItemValue), formItemLabel: item.label, formItemType: item.type }]
      : []
  })

const files = 8
const choices = [4, 5, 6, 15]

/** Returns an answer as text, or the addresses of its files. */
function wordsOf({ type, expand }: WjFormItem, value: WjAnswerValue): string | string[] {
  if (value === null || value === '') return ''
  if (type === files) return (JSON.parse(String(value)) as WjFile[]).map(({ url }) => url)
  // An empty text among several choices stands for the option "other" (number 0), beside which the user has written nothing.
  const wordOf = (one: string | number) =>
    (choices.includes(type) && expand?.options?.find((option) => option.value === (one || 0))?.label) || String(one)
  return Array.isArray(value) ? value.map(wordOf).join('、') : wordOf(value)
}
