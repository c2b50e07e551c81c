import type { SurveyAnswerContent } from '@/common/api/wjAnswers'
import { parseJson } from '@/common/utils/parseJson'
import { inOrder, numberOf, textOf } from '@/features/survey/surveySheet'

export interface AnswerInWords {
  title: string
  /** Empty if the question wasn't answered, or if the answer consists of files. */
  text: string
  files: AnswerFile[]
}

interface AnswerFile {
  /** Missing if the file is known by its address only. */
  fileName?: string
  url: string
}

/** Types of attachments, pictures and videos, which can't be answered. */
const onlyShown = [20, 22, 24]
const upload = 8

export const answersInWords = (content: SurveyAnswerContent[] | null | undefined): AnswerInWords[] =>
  inOrder(
    (Array.isArray(content) ? content : []).map((entry) => ({
      ...entry,
      type: Number(entry.type),
      sortOrder: numberOf(entry.sortOrder) ?? 0,
    })),
  )
    .filter(({ type }) => !onlyShown.includes(type))
    .map(({ type, title, text, value }) => {
      if (type !== upload) return { title: title || '-', text: wordsOf(text) || wordsOf(value), files: [] }
      const files = parseAnswerResultFiles(text)
      return { title: title || '-', text: '', files: files.length ? files : parseAnswerResultFiles(value) }
    })

const wordsOf = (answer: unknown) => (Array.isArray(answer) ? answer.map(textOf).filter(Boolean).join('\n') : textOf(answer))

type SentFile = Partial<Record<'url' | 'fileUrl' | 'path' | 'tempFilePath' | 'fileName' | 'originName' | 'name', string | null>>
const isFile = (sent: unknown): sent is SentFile => typeof sent === 'object' && sent !== null && !Array.isArray(sent)

/** Reads uploaded files. The server sends a file as a record, as the record's JSON text, or as an address. */
const parseAnswerResultFiles = (answer: unknown): AnswerFile[] =>
  (Array.isArray(answer) ? answer : [answer])
    .map((sent: unknown) => {
      if (isFile(sent)) return sent
      const text = textOf(sent).trim()
      const parsed = parseJson(text)
      return isFile(parsed) ? parsed : { url: text }
    })
    .map((file: SentFile) => ({
      url: textOf(file.url || file.fileUrl || file.path || file.tempFilePath).trim(),
      fileName: textOf(file.fileName || file.originName || file.name).trim() || undefined,
    }))
    .filter(({ url, fileName }) => url || fileName)
