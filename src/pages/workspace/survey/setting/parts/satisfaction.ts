import type {
  SentNumerator,
  SentSatisfactionQuestion,
  SurveySatisfactionConfig,
  SurveySatisfactionConfigModify,
} from '@/common/api/wjSurvey'
import { numberOf, textOf } from '@/features/survey/surveySheet'

const singleChoice = 5
const [slider, stars] = [10, 16]

type Bound = string | number | null

/** Answers of a question that count as satisfied: options of a single choice, or a range of a slider or of stars. */
export interface Numerator {
  questionCode: string
  valueList: string[]
  /** Lowest satisfied value. Empty: the lowest value of the question. */
  minValue: Bound
  maxValue: Bound
}

type StoredNumerator = SurveySatisfactionConfigModify['numeratorConfigList'][number]

interface SatisfactionForm {
  /** Total by which the satisfied answers are divided: 1 all participants, 2 the received answers. */
  denominatorType: number
  numeratorConfigList: Numerator[]
}

export interface RatedQuestion {
  code: string
  title: string
  isChoice: boolean
  options: { text: string; value: string }[]
  min: Bound
  max: Bound
}

const readNumerator = ({ questionCode, valueList, minValue, maxValue }: SentNumerator): Numerator => ({
  questionCode: textOf(questionCode),
  valueList: (valueList ?? []).map(textOf),
  minValue: minValue === undefined ? '' : minValue,
  maxValue: maxValue === undefined ? '' : maxValue,
})

export const readSatisfaction = ({ denominatorType, numeratorConfigList }: Partial<SurveySatisfactionConfig>): SatisfactionForm => ({
  denominatorType: numberOf(denominatorType) ?? 1,
  numeratorConfigList: (numeratorConfigList ?? []).map(readNumerator),
})

/** Returns the questions that can measure satisfaction, each with the range of its answers. */
export function ratedQuestions(answer: SentSatisfactionQuestion[] | { data?: SentSatisfactionQuestion[] } | null): RatedQuestion[] {
  const questions = Array.isArray(answer) ? answer : (answer?.data ?? [])
  return questions
    .map((question) => ({ question, type: Number(question.type ?? question.questionType) }))
    .filter(({ type }) => [singleChoice, slider, stars].includes(type))
    .map(({ question: { code, title, questionTitle, expand, optionList }, type }) => {
      const { min = 0, max = 10, count = 10 } = typeof expand === 'object' && expand !== null ? expand : {}
      return {
        code: textOf(code),
        title: textOf(title ?? questionTitle),
        isChoice: type === singleChoice,
        options: (optionList ?? []).map((option) => ({
          value: textOf(option.value ?? option.code),
          text: textOf(option.text ?? option.label),
        })),
        ...(type === stars ? { min: 0, max: count } : { min, max }),
      }
    })
}

export const numeratorOf = ({ numeratorConfigList }: SatisfactionForm, { code }: RatedQuestion) =>
  numeratorConfigList.filter(({ questionCode }) => questionCode === code).pop()

/** Returns the satisfied range. An empty bound is replaced by the bound of the question. */
export const rangeOf = ({ minValue, maxValue }: Numerator, { min, max }: RatedQuestion) => ({
  minValue: minValue === '' || minValue === null ? min : minValue,
  maxValue: maxValue === '' || maxValue === null ? max : maxValue,
})

/** Returns the settings of a question exactly as the server stores them, so that a save can be recognised after a lost response. */
export function storedAs(numerator: Numerator, question: RatedQuestion): StoredNumerator {
  const { questionCode, valueList } = numerator
  if (question.isChoice) return { questionCode, valueList, minValue: null, maxValue: null }
  const { minValue, maxValue } = rangeOf(numerator, question)
  return { questionCode, valueList: [], minValue: numberOf(minValue) ?? '', maxValue: numberOf(maxValue) ?? '' }
}

/** Returns the reason why the settings can't be saved yet, or undefined. */
export const whatSatisfactionLacks =
  (questions: RatedQuestion[]) =>
  (form: SatisfactionForm): string | undefined => {
    const rated = questions.filter((question) => numeratorOf(form, question))
    if (!rated.length) return '请至少选择一个满意度题目'
    if (rated.some((question) => question.isChoice && !numeratorOf(form, question)!.valueList.length)) return '请选择满意选项'
    const ranges = rated.filter(({ isChoice }) => !isChoice).map((question) => rangeOf(numeratorOf(form, question)!, question))
    if (ranges.some((range) => Object.values(range).includes(''))) return '请填写满意分数范围'
    if (ranges.some(({ minValue, maxValue }) => Number(minValue) > Number(maxValue))) return '最小分数不能大于最大分数'
  }

/** Returns the data to save, without entries for questions that are no longer offered. */
export function satisfactionToSave(form: SatisfactionForm, questions: RatedQuestion[], surveyCode: string): SurveySatisfactionConfigModify {
  const rated = questions.filter((question) => numeratorOf(form, question))
  const numeratorConfigList = rated.map((question) => storedAs(numeratorOf(form, question)!, question))
  return { surveyCode, denominatorType: form.denominatorType, numeratorConfigList }
}
