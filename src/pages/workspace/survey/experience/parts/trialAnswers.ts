import { parseJson } from '@/common/utils/parseJson'
import { nonAnswerQuestionTypes } from '@/features/survey/answerResults'
import { getStorage, removeStorage, setStorage } from '@/runtime'
import type { TrialAnswer } from './answersInWords'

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

const key = 'surveyExperiencePreviewInfo'

/** The next trial takes its place. */
export const putTrialAnswers = (answers: TrialAnswers) => setStorage(key, JSON.stringify(answers))
export const removeTrialAnswers = () => removeStorage(key)

/** Undefined where the last trial was of another survey. */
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

/** What a person has answered, without what is only looked at. */
export const givenAnswers = ({ answerList }: TrialAnswers) =>
  answerList.filter((answer) => answer && !nonAnswerQuestionTypes.has(answer.type))
