/*
 * Turns a sheet as it was sent into one with dependable codes, types and lists, so that display
 * logic and answers can compare codes as texts. The ticket passes its questions and logic rules on
 * to their own functions; options and logic groups can nest, and their functions call themselves
 * for the inner levels. Results are new objects that keep the other sent fields of tickets,
 * questions and options, while rules, groups and expressions keep only the fields named here.
 */
import type {
  QuestionLogicExpression,
  QuestionLogicGroup,
  QuestionLogicRule,
  QuestionSettings,
  SentLogicExpression,
  SentLogicGroup,
  SentLogicRule,
  SentOption,
  SentQuestion,
  SentSheet,
  SurveyOption,
  SurveyQuestion,
  SurveyTicket,
} from '@/common/api/wjSheet'
import { parseJson } from '@/common/utils/parseJson'

// The server sends codes and types as numbers or texts, settings also as JSON, and may leave out any field.

export const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value))
/**
 * Anything but an array counts as an empty list, so callers can map the result without checking
 * it.
 */
const listOf = <Entry>(value: Entry[] | null | undefined): Entry[] => (Array.isArray(value) ? value : [])
const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Returns a formatted text without its tags. */
export const plainText = (html: string) => html.replace(/<[^>]*>|&nbsp;/g, '').trim()

/** Returns a value as a number; undefined if the value isn't a number. */
export function numberOf(value: unknown): number | undefined {
  const text = textOf(value)
  // `Number('')` is 0, so the empty text is ruled out first; otherwise a missing value would read
  // as 0. '2' gives 2 and 'x' gives undefined.
  return text === '' || Number.isNaN(Number(text)) ? undefined : Number(text)
}

/**
 * null gives an empty sheet, which `useAnswerSheet` holds until the real one has loaded.
 */
export const normalizeSurveyTicket = (sheet: SentSheet | null): SurveyTicket => ({
  ...sheet,
  title: textOf(sheet?.title),
  description: textOf(sheet?.description),
  surveyCode: textOf(sheet?.surveyCode),
  questionList: listOf(sheet?.questionList).map(normalizeSurveyQuestion),
  logicList: listOf(sheet?.logicList).map(normalizeQuestionLogicRule),
})

/**
 * The spread comes first so that the normalized fields replace the sent ones. Without any type the
 * result is NaN, which equals no type number, not even itself.
 */
export function normalizeSurveyQuestion(question: SentQuestion): SurveyQuestion {
  // A false in `required` is final: the other names are asked only if it is null or undefined.
  const required = question.required ?? question.requiredFlag ?? question.mustAnswer
  return {
    ...question,
    code: textOf(question.code ?? question.id),
    type: Number(question.type ?? question.questionType ?? NaN),
    title: textOf(question.title ?? question.questionTitle ?? question.name),
    description: textOf(question.description),
    placeholder: textOf(question.placeholder),
    required: Boolean(required),
    expand: parseQuestionExpand(question.expand),
    optionList: normalizeSurveyOptions(question.optionList ?? question.options),
    validationRuleList: listOf(question.validationRuleList),
  }
}

export function parseQuestionExpand(expand: unknown): QuestionSettings {
  const settings = isRecord(expand) ? expand : parseJson(textOf(expand).trim())
  // A list or a plain value counts as no settings. The copy keeps later changes to the settings
  // out of the sent question.
  return isRecord(settings) ? { ...settings } : {}
}

/**
 * Each level is sorted on its own. Empty entries are dropped first, as reading a code from null
 * would throw.
 */
export const normalizeSurveyOptions = (options: SentOption[] | null | undefined): SurveyOption[] =>
  inOrder(
    listOf(options)
      .filter(Boolean)
      .map((option) => {
        // An empty code gives way to the value. The code 0 survives, because it is already the
        // text '0', which is truthy.
        const code = textOf(option.code) || textOf(option.value)
        return {
          ...option,
          code,
          value: textOf(option.value) || code,
          parentCode: textOf(option.parentCode),
          text:
            textOf(option.text) || textOf(option.label) || textOf(option.optionName) || textOf(option.name) || textOf(option.value) || code,
          sortOrder: numberOf(option.sortOrder) ?? 0,
          childOptionList: normalizeSurveyOptions(option.childOptionList),
        }
      }),
  )

/** Sorts options by `sortOrder`. Options with the same order keep their places, which old browsers don't guarantee. */
export const inOrder = <Option extends { sortOrder: number }>(options: Option[]): Option[] =>
  options
    .map((option, place) => ({ option, place }))
    .sort((one, other) => one.option.sortOrder - other.option.sortOrder || one.place - other.place)
    .map(({ option }) => option)

/**
 * A rule without an action shows its question. An empty `questionCode` gives way to `targetCode`.
 */
export const normalizeQuestionLogicRule = ({
  questionCode,
  targetCode,
  targetAction,
  expressionList,
}: SentLogicRule): QuestionLogicRule => ({
  questionCode: textOf(questionCode) || textOf(targetCode),
  targetAction: textOf(targetAction).toUpperCase() || 'SHOW',
  expressionList: listOf(expressionList).map(normalizeQuestionLogicGroup),
})

/**
 * Group conditions end in lower case, those of expressions in upper case: 'OR' becomes 'or',
 * 'equal' becomes 'EQUAL'. Code that compares them must keep to this.
 */
export const normalizeQuestionLogicGroup = ({
  condition,
  logicExpressionList,
  logicExpressionGroupList,
}: SentLogicGroup): QuestionLogicGroup => ({
  condition: textOf(condition).toLowerCase() || 'and',
  logicExpressionList: listOf(logicExpressionList).map(normalizeQuestionLogicExpression),
  logicExpressionGroupList: listOf(logicExpressionGroupList).map(normalizeQuestionLogicGroup),
})

export const normalizeQuestionLogicExpression = ({ condition, relateCode, valueList }: SentLogicExpression): QuestionLogicExpression => ({
  condition: textOf(condition).toUpperCase(),
  relateCode: textOf(relateCode),
  valueList: listOf(valueList).map(textOf),
})
