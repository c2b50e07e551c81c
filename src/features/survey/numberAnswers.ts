import type { SurveyQuestion } from '@/common/api/wjSheet'
import { doorRules, type SheetRules } from './sheetRules'
import { numberOf, parseQuestionExpand, textOf } from './surveySheet'

export interface SurveyNumberRange {
  min: number
  max: number
  /** Digits after the point; undefined: any number of them. */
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

/** What a number field shows of what was typed. */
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

/** What is wrong with a number; an empty text when nothing is. */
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

/** The number as it is stored. One that is wrong stays as it was typed, so that the check can say so. */
export function normalizeNumberValue(answer: unknown, question: SurveyQuestion, rules: SheetRules = doorRules): string {
  const text = textOf(answer).trim()
  const { min, max, precision } = getNumberRange(question)
  const typed = formatNumberInput(text, question, rules)
  const isNumber = /\d/.test(typed) && Number.isFinite(Number(typed))
  if (!rules.limitsTyping) return isNumber ? written(Math.min(max, Math.max(min, Number(typed))), precision) : ''
  if (!text || getNumberValidationError(question, text)) return text
  return isNumber ? written(Number(typed), precision) : ''
}

/** By ones, or so fine that a slider gets to its upper end. */
export function sliderStep(min: number, max: number): number {
  const digits = Math.max(...[min, max].map((bound) => String(bound).split('.')[1]?.length ?? 0))
  return Number.isInteger(max - min) ? 1 : 1 / 10 ** digits
}

/** The keyboard for it: "digit" has a decimal point. */
export const getNumberInputType = (question: SurveyQuestion) => (getNumberRange(question).precision ? 'digit' : 'number')
