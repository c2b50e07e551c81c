import { listParticipantAnswers, submitOfflineAnswer, type SubmittedAnswer, type SurveyOfflineAnswerSubmit } from '@/common/api/wjAnswers'
import { handInAtTheDoor } from '@/features/canvass/handInAtTheDoor'

const handIn = handInAtTheDoor({ key: 'offlineAnswersWithoutReply', list: listParticipantAnswers, underWay: '该参与者的问卷正在提交，请稍候' })

/** Sends the answers of a household once, also where the reply gets lost, and tells under which codes they were recorded. */
export const submitDoorAnswer = (answer: SurveyOfflineAnswerSubmit, heldCodes: string[]): Promise<SubmittedAnswer | null> =>
  handIn({ code: answer.participantCode, held: heldCodes, said: JSON.stringify(answer.answerResults) }, () => submitOfflineAnswer(answer))
