import type { SurveyAnswerFile, SurveyAnswerResult, SurveyAnswers, SurveyQuestion } from '@/common/api/wjSheet'
import { normalizeAnswerValue } from './displayLogic'
import { textOf } from './surveySheet'

/** Types of questions that only show something, and take no answer: 3 a paragraph, 20 attachments, 22 pictures, 24 videos. */
export const nonAnswerQuestionTypes = new Set([3, 20, 22, 24])
/** Types of questions for which every sheet has a control. */
const answeredTypes = new Set([1, 2, 4, 5, 6, 7, 8, 10, 16, 25, 26])

export const canBeAnswered = ({ type }: SurveyQuestion) => answeredTypes.has(type)
const counts = ({ type }: SurveyQuestion) => !nonAnswerQuestionTypes.has(type)

export function isQuestionAnswered(question: SurveyQuestion | undefined, answer: unknown): boolean {
  if (!question || !counts(question)) return true
  const value = normalizeAnswerValue(answer)
  if ([6, 7, 8].includes(question.type)) return Array.isArray(value) && value.length > 0
  return Array.isArray(value) ? value.length > 0 : value !== ''
}

/** Returns the share of answered questions, in percent of the questions that ask for an answer. */
export function computeAnswerProgress(questions: SurveyQuestion[], answers: SurveyAnswers): number {
  const asked = questions.filter(counts)
  const answered = asked.filter((question) => isQuestionAnswered(question, answers[question.code]))
  return asked.length ? Math.round((answered.length / asked.length) * 10_000) / 100 : 0
}

type SentFile = Partial<SurveyAnswerFile> & { fileUrl?: string; path?: string; originName?: string }

const endingIn = (text: string) => (text.replace(/\?.*$/, '').match(/\.([^./]+)$/)?.[1] ?? '').toLowerCase()

/** Returns a file as the JSON text that the pages at the door send. */
function fileAtTheDoor(file: SentFile): string {
  const url = textOf(file.url || file.fileUrl || file.path).trim()
  const fileName = textOf(file.fileName || file.name || file.originName).trim()
  return JSON.stringify({ fileName, url, type: textOf(file.type).trim() || endingIn(fileName) || endingIn(url) })
}

export type FileText = (file: SentFile) => string

export function serializeAnswerValues(answer: unknown, type: number, fileText: FileText = fileAtTheDoor): string[] {
  const answers: unknown[] = Array.isArray(answer) ? answer : [answer]
  return answers
    .map((one) => {
      if (typeof one !== 'object' || one === null) return textOf(one).trim()
      const file = one as SentFile
      return type === 8 ? fileText(file) : textOf(file.url || file.fileUrl || file.path || file.fileName || file.name).trim()
    })
    .filter(Boolean)
}

/** Returns a result for every shown question, also for questions without an answer. */
export const buildAnswerResults = (shown: SurveyQuestion[], answers: SurveyAnswers, fileText?: FileText): SurveyAnswerResult[] =>
  shown.map(({ code, type }) => ({ questionCode: code, values: serializeAnswerValues(answers[code], type, fileText) }))

const pictures = ['png', 'jpg', 'jpeg', 'bmp', 'gif', 'webp', 'svg']
const videos = ['mp4', 'mov', 'avi', 'mkv', 'webm', 'm4v']

export function splitAnswerAttachments<File extends SentFile>(files: File[]) {
  const kindOf = (file: File) => (file.url ? endingIn(textOf(file.fileName || file.name || file.url)) : '')
  return {
    fileList: files.filter((file) => ![...pictures, ...videos].includes(kindOf(file))),
    imageUrlList: files.filter((file) => pictures.includes(kindOf(file))).map(({ url }) => url!),
    videoList: files.filter((file) => videos.includes(kindOf(file))),
  }
}

export const toBooleanFlag = (flag: unknown) => flag === true || ['true', '1'].includes(textOf(flag).toLowerCase())
