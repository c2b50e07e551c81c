import type { SurveyAnswerFile, SurveyAnswers, SurveyQuestion } from '@/common/api/wjSheet'
import { parseJson } from '@/common/utils/parseJson'
import { filesOf } from '@/features/survey/answerFiles'
import { nonAnswerQuestionTypes, splitAnswerAttachments } from '@/features/survey/answerResults'
import { formatAnswerText } from '@/features/survey/answerTexts'
import { trialRules } from '@/features/survey/sheetRules'
import { getStorage, removeStorage, setStorage } from '@/runtime'

/** A sheet that was filled in on trial, for the page that shows it once more. */
export interface TrialAnswers {
  surveyCode: string
  communityId: string
  joinCode: string
  useParticipantFlag: boolean
  title: string
  description: string
  /** A signature is asked for. */
  signSwitch: boolean
  /** Address of the signature; empty while there is none. */
  signaureUrl: string
  answerList: TrialAnswer[]
}

export interface TrialAnswer {
  code: string
  title: string
  required: boolean
  type: number
  answerText: string
  /** Uploaded files that are neither pictures nor videos. */
  fileList: SurveyAnswerFile[]
  imageUrlList: string[]
  videoList: SurveyAnswerFile[]
}

const paragraph = 3
const upload = 8

/** Each question shown with its answer in words. */
export const answersInWords = (shown: SurveyQuestion[], answers: SurveyAnswers): TrialAnswer[] =>
  shown.filter(({ type }) => type !== paragraph).map((question) => {
    const { code, title, required, type } = question
    const files = type === upload ? filesOf(answers[code]) : []
    const text = type === upload ? files.length && `已上传${files.length}个文件` : formatAnswerText(question, answers[code], trialRules)
    return { code, title, required, type, answerText: text || '未填写', ...splitAnswerAttachments(files) }
  })

const key = 'surveyExperiencePreviewInfo'

/** The next trial takes its place. */
export const putTrialAnswers = (answers: TrialAnswers) => setStorage(key, JSON.stringify(answers))
export const removeTrialAnswers = () => removeStorage(key)

/** Undefined where the last trial was of another survey. */
export function readTrialAnswers(surveyCode: string): TrialAnswers | undefined {
  const answers = parseJson(getStorage<string>(key) ?? '') as Partial<TrialAnswers> | undefined
  if (!answers || (surveyCode && answers.surveyCode !== surveyCode)) return undefined
  const missing = { surveyCode: '', communityId: '', joinCode: '', useParticipantFlag: false, title: '', description: '', signSwitch: false, signaureUrl: '', answerList: [] }
  return { ...missing, ...answers }
}

/** What a person has answered, without what is only looked at. */
export const givenAnswers = ({ answerList }: TrialAnswers) => answerList.filter((answer) => answer && !nonAnswerQuestionTypes.has(answer.type))
