/*
 * Takes an answer that was filled in at a household's door, then notes the visit and, if asked,
 * sends the participation code by SMS. The survey and participant are looked up first, so that a
 * refused request leaves no answer behind.
 */
import type { SubmittedAnswer, SurveyOfflineAnswerSubmit } from '@/common/api/wjAnswers'
import { sendVoteCode } from '../../records/account/sms'
import { ownerPhones } from '../../records/communities/households'
import { answers, deletedAnswers } from '../../records/surveys/answers'
import { participantOfHouse } from '../../records/surveys/participants'
import { runningSurvey } from '../../records/surveys/surveys'
import { addSurveyVisit } from '../../records/surveys/surveyVisits'
import { takeAnswer } from '../../records/surveys/takeAnswer'
import { service, type Call } from '../../service'

export default service({
  'POST /wj/answer/offline/submit': ({ body, user }: Call<SurveyOfflineAnswerSubmit>): SubmittedAnswer => {
    const { custCode, answerResults: results, content, smsAdvice } = body
    const survey = runningSurvey(body.surveyCode)
    const participant = participantOfHouse(survey, custCode)
    const { joinCode, code: submissionCode } = takeAnswer(survey, {
      status: 3,
      voteType: 2,
      participantCode: participant.code,
      results,
      signImage: content?.signImage,
    })
    addSurveyVisit(participant, user, { visitType: 3, visitResult: 100, joinCode })
    // The first of the owner's phones, which are joined by slashes; an empty text here means that
    // no SMS is sent.
    const [phone] = ownerPhones(participant.household).split('/')
    if (smsAdvice && phone) sendVoteCode(phone, joinCode)
    // Counts deleted answers too, so clearing one doesn't make a number come back: 10 stored and 2
    // deleted give 12, one more deletion gives 9 + 3 = 12, and the next answer gets 13.
    return { joinCode, submissionId: answers.length + deletedAnswers.length, submissionCode }
  },
})
