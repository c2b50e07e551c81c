import type { SurveyAnswers, SurveyAnswerValue, SurveyQuestion } from '@/common/api/wjSheet'
import { formatAnswerText } from '@/features/survey/answerTexts'
import type { SurveyParticipant } from '@/features/survey/participant'
import { handOver } from '@/runtime'

/** A question with its answer, in words too. */
export interface DraftAnswer extends Pick<SurveyQuestion, 'type' | 'title' | 'description' | 'required' | 'optionList' | 'expand'> {
  questionCode: string
  /** Absent: left open. */
  value?: SurveyAnswerValue
  text: string
}

/** A sheet that was filled in at the door, for the page that shows it once more. */
export interface SurveyAnswerDraft {
  surveyCode: string
  participantCode: string
  title: string
  /** HTML. */
  description: string
  respondentDisplay: string
  baseInfo: SurveyParticipant
  /** The owner gets the join code by SMS. */
  sendSmsFlag: boolean
  answerList: DraftAnswer[]
  /** Join codes that the household had at the door before this sheet. */
  heldCodes: string[]
}

/** All questions shown, also those that are only looked at or were left open. */
export const draftAnswers = (shown: SurveyQuestion[], answers: SurveyAnswers): DraftAnswer[] =>
  shown.map((question) => {
    const { code: questionCode, type, title, description, required, optionList, expand } = question
    const value = answers[questionCode]
    return { questionCode, type, title, description, required, optionList, expand, value, text: formatAnswerText(question, value) }
  })

/** The next sheet takes its place. */
const surveyOfflineAnswerDraft = handOver<SurveyAnswerDraft>('surveyOfflineAnswerDraft')

export const putAnswerDraft = surveyOfflineAnswerDraft.put

type Sheet = Pick<SurveyAnswerDraft, 'surveyCode' | 'participantCode'>
const isOf = (draft: Sheet | undefined, { surveyCode, participantCode }: Sheet) =>
  draft?.surveyCode === surveyCode && draft.participantCode === participantCode

/** Undefined where the last sheet was of another household: its answers must not be sent for this one. */
export function readAnswerDraft(surveyCode: string, participantCode: string): SurveyAnswerDraft | undefined {
  const draft = surveyOfflineAnswerDraft.read()
  return isOf(draft, { surveyCode, participantCode }) ? draft : undefined
}

/** Once it was handed in. Another household's may have taken its place meanwhile. */
export const removeAnswerDraft = (handedIn: SurveyAnswerDraft): void =>
  surveyOfflineAnswerDraft.amend((draft) => (isOf(draft, handedIn) ? undefined : draft))
