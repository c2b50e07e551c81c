/*
 * Turns the questions of a trial and their raw answers into entries that a page can show without
 * knowing the types of questions. Uploads are counted and their files split by kind, while other
 * answers are worded by `formatAnswerText`.
 */
import type { SurveyAnswerFile, SurveyAnswers, SurveyQuestion } from '@/common/api/wjSheet'
import { splitAnswerAttachments } from '@/features/survey/answerResults'
import { formatAnswerText } from '@/features/survey/answerTexts'
import { trialRules } from '@/features/survey/sheetRules'

export interface TrialAnswer {
  code: string
  title: string
  required: boolean
  type: number
  /**
   * Holds "未填写" if there is no answer, so it isn't empty.
   */
  answerText: string
  /** Uploaded files except pictures and videos. */
  fileList: SurveyAnswerFile[]
  imageUrlList: string[]
  videoList: SurveyAnswerFile[]
}

const paragraph = 3
const upload = 8

/** Returns the visible questions with their answers as text. Paragraphs are left out. */
export const answersInWords = (shown: SurveyQuestion[], answers: SurveyAnswers): TrialAnswer[] =>
  shown
    .filter(({ type }) => type !== paragraph)
    .map((question) => {
      const { code, title, required, type } = question
      // Only uploads hold files. For other types the list is empty, and so are the three lists
      // split from it.
      const files = type === upload ? ((answers[code] ?? []) as SurveyAnswerFile[]) : []
      // Without files the length 0 is falsy, so the text below becomes "未填写"; three files give
      // "已上传3个文件".
      const text = type === upload ? files.length && `已上传${files.length}个文件` : formatAnswerText(question, answers[code], trialRules)
      return { code, title, required, type, answerText: text || '未填写', ...splitAnswerAttachments(files) }
    })
