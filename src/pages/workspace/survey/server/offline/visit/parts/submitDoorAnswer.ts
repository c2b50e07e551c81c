import {
  type AnswerRecord,
  listParticipantAnswers,
  listParticipantVisits,
  submitOfflineAnswer,
  type SubmittedAnswer,
  type SurveyOfflineAnswerSubmit,
} from '@/common/api/wjAnswers'
import { changeHouses } from '@/features/canvass/changedHouses'
import { handInAtTheDoor } from '@/features/canvass/handInAtTheDoor'
import { normalizeSurveyVisitRecord } from '@/features/survey/visitRecords'

const handIn = handInAtTheDoor<SurveyOfflineAnswerSubmit, AnswerRecord>({
  key: 'doorAnswersWithoutReply',
  list: listParticipantAnswers,
  listVisits: async (code) => ({ data: normalizeSurveyVisitRecord((await listParticipantVisits(code)).data) }),
  underWay: '该参与者的问卷正在提交，请稍候',
})

/**
 * Sends the answers of a household only once, even if a response gets lost. Returns the codes under which the server has recorded the
 * answers, or null if the server sends no codes.
 */
export const submitDoorAnswer = (answer: SurveyOfflineAnswerSubmit, held: string[]): Promise<SubmittedAnswer | null> =>
  changeHouses([answer.custCode], () => handIn(answer, { code: answer.participantCode, held, call: submitOfflineAnswer }))
