import type { SurveyAnswers, SurveyAnswerValue, SurveyQuestion } from '@/common/api/wjSheet'
import { formatAnswerText } from '@/features/survey/answerTexts'
import type { SurveyParticipant } from '@/features/survey/participant'
import { handOver } from '@/runtime'

/** A question with its answer, as a value and as text. */
export interface DraftAnswer extends Pick<SurveyQuestion, 'type' | 'title' | 'description' | 'required' | 'optionList' | 'expand'> {
  questionCode: string
  /** Missing if the question wasn't answered. */
  value?: SurveyAnswerValue
  text: string
}

/** Answers that were filled in at the door, for the page that shows them before they are sent. */
export interface SurveyAnswerDraft {
  surveyCode: string
  participantCode: string
  title: string
  /** Description of the survey, as HTML. */
  description: string
  respondentDisplay: string
  baseInfo: SurveyParticipant
  /** Sends the join code to the owner by SMS. */
  sendSmsFlag: boolean
  answerList: DraftAnswer[]
  /** Join codes that the household had before these answers. */
  heldCodes: string[]
}

/** Returns all visible questions with their answers, including questions that can't be answered or were left open. */
export const draftAnswers = (shown: SurveyQuestion[], answers: SurveyAnswers): DraftAnswer[] =>
  shown.map((question) => {
    const { code: questionCode, type, title, description, required, optionList, expand } = question
    const value = answers[questionCode]
    return { questionCode, type, title, description, required, optionList, expand, value, text: formatAnswerText(question, value) }
  })

/** Answers of the last visited household. The next household's answers replace them. */
const surveyOfflineAnswerDraft = handOver<SurveyAnswerDraft>('surveyOfflineAnswerDraft')

export const putAnswerDraft = surveyOfflineAnswerDraft.put

type Sheet = Pick<SurveyAnswerDraft, 'surveyCode' | 'participantCode'>
const isOf = (draft: Sheet | undefined, { surveyCode, participantCode }: Sheet) =>
  draft?.surveyCode === surveyCode && draft.participantCode === participantCode

/** Returns the stored answers of this household, or undefined. Answers of another household must not be sent for this one. */
export function readAnswerDraft(surveyCode: string, participantCode: string): SurveyAnswerDraft | undefined {
  const draft = surveyOfflineAnswerDraft.read()
  return isOf(draft, { surveyCode, participantCode }) ? draft : undefined
}

/** Removes answers that were submitted. Answers of another household, which may have replaced them meanwhile, stay. */
export const removeAnswerDraft = (handedIn: SurveyAnswerDraft): void =>
  surveyOfflineAnswerDraft.amend((draft) => (isOf(draft, handedIn) ? undefined : draft))
