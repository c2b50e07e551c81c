import { parseJson } from '@/common/utils/parseJson'
import { nonAnswerQuestionTypes } from '@/features/survey/answerResults'
import { getStorage, removeStorage, setStorage } from '@/runtime'
import type { TrialAnswer } from './answersInWords'

/** Answers of a trial, for the page that shows them before the user confirms. */
interface TrialAnswers {
  surveyCode: string
  communityId: string
  joinCode: string
  useParticipantFlag: boolean
  title: string
  description: string
  /** The survey requires a signature. */
  signSwitch: boolean
  /** Address of the signature, or an empty text. */
  signaureUrl: string
  answerList: TrialAnswer[]
}

const key = 'surveyExperiencePreviewInfo'

/** Stores the answers of a trial. The next trial replaces them. */
export const putTrialAnswers = (answers: TrialAnswers) => setStorage(key, JSON.stringify(answers))
export const removeTrialAnswers = () => removeStorage(key)

/** Returns the stored answers, or undefined if there are none or if they belong to another survey. */
export function readTrialAnswers(surveyCode: string): TrialAnswers | undefined {
  const answers = parseJson(getStorage<string>(key) ?? '') as Partial<TrialAnswers> | undefined
  if (!answers || (surveyCode && answers.surveyCode !== surveyCode)) return undefined
  const missing = {
    surveyCode: '',
    communityId: '',
    joinCode: '',
    useParticipantFlag: false,
    title: '',
    description: '',
    signSwitch: false,
    signaureUrl: '',
    answerList: [],
  }
  return { ...missing, ...answers }
}

/** Returns the answers without the entries that can't be answered: paragraphs, attachments, pictures and videos. */
export const givenAnswers = ({ answerList }: TrialAnswers) =>
  answerList.filter((answer) => answer && !nonAnswerQuestionTypes.has(answer.type))
