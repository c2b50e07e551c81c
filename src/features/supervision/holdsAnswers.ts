import type { DimensionFormData } from '@/common/api/supervision'
import { flatten, isRecord, textOf, tryParseJsonString } from './storedText'
import { codesOfStored, storedIn, tellsValue } from './storedValues'

/**
 * Returns a value as a text that can be compared. Servers return a stored list as JSON text or as a list, and may add zeros to a number:
 * "3.50" for "3.5". The zeros are cut off the text, because a long number would lose digits as a number.
 */
function plain(value: unknown): string {
  const parsed = tryParseJsonString(value)
  const text = typeof parsed === 'object' && parsed ? JSON.stringify(parsed) : textOf(parsed).trim()
  if (/^-?\d+\.\d+$/.test(text)) return text.replace(/\.?0+$/, '')
  return text === '[]' ? '' : text
}

/**
 * Tells whether a stored record holds all sent values and no others. If the server returns an item without its value, the value counts
 * as equal. A returned status must agree with the sent status, too.
 */
export function holdsAnswers(stored: unknown[], sent: DimensionFormData[]): boolean {
  const missing = new Map(flatten(sent.map(({ formItemDataList }) => formItemDataList)).map((item) => [item.formItemCode, item]))
  for (const item of stored.filter(isRecord)) {
    const own = missing.get(codesOfStored(item).find((code) => missing.has(code)) ?? '')
    // The stored text comes first: in the parsed value, a long number may have lost digits.
    if (tellsValue(item) && plain(item.fieldValue || storedIn(item)) !== plain(own?.fieldValue)) return false
    if (own?.status && item.status && Number(item.status) !== own.status) return false
    if (own) missing.delete(own.formItemCode)
  }
  return [...missing.values()].every(({ fieldValue }) => !plain(fieldValue))
}
