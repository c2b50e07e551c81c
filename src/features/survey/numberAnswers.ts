import type { SurveyQuestion } from '@/common/api/wjSheet'
import { doorRules, type SheetRules } from './sheetRules'
import { numberOf, parseQuestionExpand, textOf } from './surveySheet'

export interface SurveyNumberRange {
  min: number
  max: number
  /** Digits after the point; undefined: no limit. */
  precision?: number
}

export function getNumberRange({ expand }: Pick<SurveyQuestion, 'expand'>): SurveyNumberRange {
  const { min, max, precision } = parseQuestionExpand(expand)
  const digits = numberOf(precision)
  return {
    min: numberOf(min) ?? 0,
    max: numberOf(max) ?? 100,
    precision: digits !== undefined && Number.isFinite(digits) && digits >= 0 ? Math.floor(digits) : undefined,
  }
}

const written = (value: number, precision?: number) => (precision === undefined ? String(value) : value.toFixed(precision))

/** Returns the text that a number field shows after the user has typed. */
export function formatNumberInput(typed: unknown, question: SurveyQuestion, rules: SheetRules = doorRules): string {
  const { min, max, precision } = getNumberRange(question)
  let text = textOf(typed)
    .replace(/[^\d.-]/g, '')
    .replace(/(?!^)-/g, '')
  if (min >= 0) text = text.replace(/-/g, '')
  const [whole = '', ...rest] = text.split('.')
  const digits = rest.join('')
  if (rest.length) text = precision === 0 ? whole : `${whole}.${digits.slice(0, precision)}`
  const isTooMuch = text !== '' && Number(text) > max
  return rules.limitsTyping && isTooMuch ? written(max, precision) : text
}

/** Returns the fault in a number; empty if there is none. */
export function getNumberValidationError(question: SurveyQuestion, answer: unknown, rules: SheetRules = doorRules): string {
  const text = rules.limitsTyping ? textOf(answer).trim() : formatNumberInput(answer, question, rules)
  if (!text) return ''
  const { min, max } = getNumberRange(question)
  const title = `【${question.title || '数字题'}】`
  const value = Number(text)
  if (!Number.isFinite(value)) return `${title}请输入有效数字`
  if (value < min) return `${title}不能小于${min}`
  return value > max ? `${title}不能大于${max}` : ''
}

/**
 * Returns a number as it is stored, such as "3.50". A wrong number stays as typed, so that the check can report it. Without
 * `limitsTyping`, it becomes the nearest allowed number instead.
 */
export function normalizeNumberValue(answer: unknown, question: SurveyQuestion, rules: SheetRules = doorRules): string {
  const text = textOf(answer).trim()
  const { min, max, precision } = getNumberRange(question)
  const typed = formatNumberInput(text, question, rules)
  const isNumber = /\d/.test(typed) && Number.isFinite(Number(typed))
  if (!rules.limitsTyping) return isNumber ? written(Math.min(max, Math.max(min, Number(typed))), precision) : ''
  if (!text || getNumberValidationError(question, text)) return text
  return isNumber ? written(Number(typed), precision) : ''
}

/** Returns the step of a slider: 1, or a fraction if steps of 1 would miss the upper end. Example: 0.1 for a slider from 0 to 2.5. */
export function sliderStep(min: number, max: number): number {
  const digits = Math.max(...[min, max].map((bound) => String(bound).split('.')[1]?.length ?? 0))
  return Number.isInteger(max - min) ? 1 : 1 / 10 ** digits
}

/** Returns the `inputmode` for a number: on iPhones, "numeric" has no decimal point, and only "text" has a minus sign. */
export function getNumberInputType(question: SurveyQuestion): 'text' | 'numeric' | 'decimal' {
  const { min, precision } = getNumberRange(question)
  if (min < 0) return 'text'
  return precision === 0 ? 'numeric' : 'decimal'
}
