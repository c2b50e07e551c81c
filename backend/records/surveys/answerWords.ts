import type { SurveyAnswerContent } from '@/common/api/wjAnswers'
import type { SentOption, SentQuestion } from '@/common/api/wjSheet'
import type { Answer } from './answers'
import { sheetOf } from './sheets'
import type { Survey } from './survey'

/** The questions of an answer with what was said to them, in words. */
export function answerContent(survey: Survey, { results = [] }: Answer): SurveyAnswerContent[] {
  const questions = sheetOf(survey).questionList ?? []
  return results.map(({ questionCode, values }) => {
    const sortOrder = questions.findIndex(({ code }) => code === questionCode)
    const question = questions[sortOrder] ?? {}
    return { questionCode, title: question.title ?? '', type: question.type ?? '', sortOrder, text: wordsOf(question, values) }
  })
}

function wordsOf({ type, optionList, expand }: SentQuestion, values: string[]): string | string[] {
  const kind = Number(type)
  if (kind === 8) return values
  const words = values.map((value) => optionWith(optionList ?? [], value)?.text ?? value)
  if (kind === 10 && typeof expand === 'object' && expand?.unit && words[0]) return words[0] + expand.unit
  return kind === 7 ? words.join(' / ') : words
}

function optionWith(options: SentOption[], value: string): SentOption | undefined {
  for (const option of options) {
    const found = option.value === value ? option : optionWith(option.childOptionList ?? [], value)
    if (found) return found
  }
  return undefined
}
