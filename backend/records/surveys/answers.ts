import { randomUUID } from 'node:crypto'
import type { AnswerDeletion, AnswerRecord } from '@/common/api/wjAnswers'
import type { SurveyAnswerResult } from '@/common/api/wjSheet'
import { collection } from '../../collection'
import { now } from '../../time'
import { demoAnswers } from './demoAnswers'
import type { Participant } from './participants'
import { surveys } from './surveys'

/** A join code that was given out, with the answers once they are known. */
export interface Answer extends Required<Pick<AnswerRecord, 'code' | 'joinCode' | 'status' | 'voteType' | 'joinDate'>> {
  surveyCode: string
  /** Empty if the survey has no list of participants. */
  participantCode: string
  results?: SurveyAnswerResult[]
  voiceUrl?: string
  /** Signature on an answer that was given at the door. */
  signImage?: string
}

export type AnswerPlan = Pick<Answer, 'status' | 'voteType'> & Partial<Answer>

/** Answers to all surveys. New records come last. */
export const answers = collection<Answer>(() =>
  surveys
    .flatMap((survey) =>
      demoAnswers(survey).map((answer, index) => newAnswer(survey.code, { code: `${survey.code}-A${index + 1}`, ...answer })),
    )
    .sort((one, other) => one.joinDate.localeCompare(other.joinDate)),
)

/** Deleted answers, with the reason and the proofs. */
export const deletedAnswers = collection<Answer & AnswerDeletion>(() => [])

export const newAnswer = (surveyCode: string, given: AnswerPlan): Answer => ({
  code: `A${randomUUID().slice(0, 8)}`,
  surveyCode,
  participantCode: '',
  joinCode: '',
  joinDate: now(),
  ...given,
})

export const answersTo = (survey: { code: string }) => answers.filter(({ surveyCode }) => surveyCode === survey.code)
export const answersOf = ({ code }: Participant) => answers.filter(({ participantCode }) => participantCode === code)

/** Returns the only answer of a participant that counts: of the records with an answer, the last. */
export const answerThatCounts = (own: Answer[]) => own.filter(({ status }) => status > 2).at(-1)

/** Returns the join status: 1 has not joined, 2 joined and has not answered, 3 answered, 4 waits for the counting. */
export const joinStatusOf = (own: Answer[]) => answerThatCounts(own)?.status ?? (own.length ? 2 : 1)
