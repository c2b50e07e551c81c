/*
 * Turns the stored results of one answer into readable text. The sheet of the survey sets the
 * order of the questions, and a question without a result is left out, so an answer without
 * results gives an empty list.
 */
import type { SurveyAnswerContent } from '@/common/api/wjAnswers'
import type { SurveyQuestion } from '@/common/api/wjSheet'
import { formatAnswerText } from '@/features/survey/answerTexts'
import { normalizeSurveyTicket } from '@/features/survey/surveySheet'
import type { Answer } from './answers'
import { sheetOf } from './sheets'
import type { Survey } from './survey'

const [several, cascade, files] = [6, 7, 8]

/** Returns the questions of an answer, with the given answers as text. */
export function answerContent(survey: Survey, { results = [] }: Answer): SurveyAnswerContent[] {
  const { questionList } = normalizeSurveyTicket(sheetOf(survey))
  return questionList.flatMap((question, sortOrder) => {
    const { code: questionCode, title, type } = question
    const result = results.find((one) => one.questionCode === questionCode)
    // `sortOrder` is the place in the whole question list, so skipped questions leave gaps: with
    // results for only the first and third questions, the values are 0 and 2.
    return result ? [{ questionCode, title, type, sortOrder, text: wordsOf(question, result.values) }] : []
  })
}

function wordsOf(question: SurveyQuestion, values: string[]): string | string[] {
  // Files keep their raw values. Of the other types, only 6 and 7 pass the whole array on; the
  // rest pass the first value, which is undefined for an empty array.
  if (question.type === files) return values
  return formatAnswerText(question, [several, cascade].includes(question.type) ? values : values[0])
}
