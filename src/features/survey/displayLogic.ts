/*
 * Works out which questions of a survey show, given the answers so far. Each expression tests the
 * answer to one question, groups combine expressions and further groups, and a rule combines its
 * groups into a yes or no for showing or hiding its question. Answers are normalized before any
 * test, and `rules` passes down the differences between kinds of sheets.
 */
import type { QuestionLogicExpression, QuestionLogicGroup, QuestionLogicRule, SurveyAnswers, SurveyQuestion } from '@/common/api/wjSheet'
import { doorRules, type SheetRules } from './sheetRules'
import { textOf } from './surveySheet'

type Comparable = string | number | boolean | string[]

/** Returns an answer in the form in which rules compare it. */
export function normalizeAnswerValue(answer: unknown): Comparable {
  if (Array.isArray(answer)) return answer.map(textOf)
  // NaN and infinite numbers become blank and so count as empty, while 0 and false count as
  // answers.
  if (typeof answer === 'number') return Number.isFinite(answer) ? answer : ''
  return typeof answer === 'boolean' ? answer : textOf(answer).trim()
}

export const answerMatchesAny = (answer: Comparable, values: string[]) =>
  Array.isArray(answer) ? values.some((value) => answer.includes(value)) : values.includes(String(answer))

const comparisons: Record<string, (answer: number, value: number) => boolean> = {
  GREATER: (answer, value) => answer > value,
  LESS: (answer, value) => answer < value,
  GREATER_EQUAL: (answer, value) => answer >= value,
  LESS_EQUAL: (answer, value) => answer <= value,
}

function expressionHolds(
  { condition, relateCode, valueList }: QuestionLogicExpression,
  answers: SurveyAnswers,
  rules: SheetRules,
): boolean {
  const answer = normalizeAnswerValue(answers[relateCode])
  const isEmpty = Array.isArray(answer) ? !answer.length : answer === ''
  if (condition === 'IS_EMPTY') return isEmpty
  if (condition === 'NOT_EMPTY') return !isEmpty
  // An empty answer passes both negative conditions, unless the values include an empty text.
  if (condition === 'NOT_EQUAL' || condition === 'NOT_CONTAINS') return !answerMatchesAny(answer, valueList)
  const compare = comparisons[condition]
  // Any condition without an entry in `comparisons` is tested as a match with at least one of the
  // values.
  if (!compare) return answerMatchesAny(answer, valueList)
  // With `comparesSingleChoice`, ["3"] compares as 3. Other lists fail every numeric comparison.
  const single = rules.comparesSingleChoice && Array.isArray(answer) && answer.length === 1 ? answer[0] : answer
  const [value] = valueList
  // `Number('')` is 0, so without this check an unanswered question would satisfy "LESS 5". Only
  // the first value takes part in the comparison.
  if (Array.isArray(single) || single === '' || value === undefined || (!value && !rules.emptyComparesAsZero)) return false
  const [left, right] = [Number(single), Number(value)]
  return Number.isFinite(left) && Number.isFinite(right) && compare(left, right)
}

export function evaluateQuestionLogicGroup(group: QuestionLogicGroup, answers: SurveyAnswers, rules = doorRules): boolean {
  const results = [
    ...group.logicExpressionList.map((expression) => expressionHolds(expression, answers, rules)),
    ...group.logicExpressionGroupList.map((inner) => evaluateQuestionLogicGroup(inner, answers, rules)),
  ]
  // Any condition except "or" means that all results must hold. An empty group fails either way,
  // and so also fails an enclosing "and" group.
  return group.condition === 'or' ? results.includes(true) : results.length > 0 && !results.includes(false)
}

/**
 * All groups must hold. Without groups the rule fails, so a SHOW rule then hides its question and
 * a HIDE rule does nothing.
 */
export const evaluateQuestionLogicRule = ({ expressionList }: QuestionLogicRule, answers: SurveyAnswers, rules = doorRules) =>
  expressionList.length > 0 && expressionList.every((group) => evaluateQuestionLogicGroup(group, answers, rules))

/** Returns the questions that show for these answers. Hidden questions keep their answers, which still count in the rules. */
export function filterVisibleQuestions(
  questions: SurveyQuestion[],
  logic: QuestionLogicRule[],
  answers: SurveyAnswers,
  rules = doorRules,
): SurveyQuestion[] {
  const shown = new Map<string, boolean>()
  const hidden = new Set<string>()
  for (const rule of logic) {
    const holds = evaluateQuestionLogicRule(rule, answers, rules)
    // One SHOW rule that holds is enough, in whatever order the rules come. The stored false hides
    // a question whose SHOW rules all fail.
    if (rule.targetAction === 'SHOW') shown.set(rule.questionCode, holds || shown.get(rule.questionCode) === true)
    else if (rule.targetAction === 'HIDE' && holds) hidden.add(rule.questionCode)
  }
  // Questions without SHOW rules give undefined here and stay. A HIDE rule that holds wins over
  // SHOW.
  return questions.filter(({ code }) => shown.get(code) !== false && !hidden.has(code))
}
