/*
 * Lets staff look through the answers to a survey, enter answers for others and delete them. Lists
 * are filtered on stored participants or answers first and turned into rows afterwards. New
 * answers go through takeAnswer, which yields the participation code that the visit and the SMS
 * then carry. A survey may have no list of participants; its answers are stored without a visit.
 * Deleted answers move to a second array instead of vanishing.
 */
import type {
  AnswerCodeBinding,
  AnswerDeletion,
  AnswerFilter,
  AnswerRecord,
  ParticipantFilter,
  ParticipantRow,
  SurveyCustomAnswerSubmit,
} from '@/common/api/wjAnswers'
import { remove } from '../../collection'
import { sendVoteCode } from '../../records/account/sms'
import { allPhones, ownerNames, ownerPhones } from '../../records/communities/households'
import { typedCode } from '../../records/electors/votes'
import { answers, answersOf, answersTo, answerThatCounts, deletedAnswers, joinStatusOf, type Answer } from '../../records/surveys/answers'
import { answerContent } from '../../records/surveys/answerWords'
import { areaOf, participantByCode, participantsOf, type Participant } from '../../records/surveys/participants'
import type { Survey } from '../../records/surveys/survey'
import { surveyByCode } from '../../records/surveys/surveys'
import { addSurveyVisit, surveyVisits, visitsTo } from '../../records/surveys/surveyVisits'
import { takeAnswer } from '../../records/surveys/takeAnswer'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Indexed by the status from joinStatusOf, where 0 is unused. The next two lists work in the same
 * way for the status and the channel of a single answer.
 */
const participantTexts = ['', '未参与', '已参与未填写', '已填写', '待唱票']
const recordTexts = ['', '', '参会票', '已填写', '已投待唱票']
const channelTexts = ['', '网络', '上门', '电话', '短信', '政府平台']

const joinCodes = (own: Answer[]) => own.map(({ joinCode }) => joinCode).join('、')
/** Returns the rights as this service numbers them: 1 in order, 2 not in order. */
const rightOf = ({ rightStatus }: Participant) => (rightStatus === 1 ? 1 : 2)
/**
 * Dropping empty parts turns a household without phones into an empty list, as splitting an empty
 * text gives one empty entry.
 */
const phonesOf = ({ household }: Participant) => allPhones(household).split('/').filter(Boolean)

/** Returns true if the answer came by this channel (1 online, 2 at the door, 3 by phone) and in this time. */
function cameSo({ voteType, joinDate }: Answer, { answerChannel, startDate, endDate }: Partial<AnswerFilter>): boolean {
  // A condition that isn't set lets an answer pass. The times are compared as text, and both ends
  // of the range are included.
  return (!answerChannel || voteType === answerChannel) && (!startDate || joinDate >= startDate) && (!endDate || joinDate <= endDate)
}

/**
 * Returns true if the participant meets every condition that is set. Channel and time are checked
 * on the same answer: a phone answer in March and an online one in May don't match a search for
 * phone answers in May.
 */
function matches(participant: Participant, asked: ParticipantFilter): boolean {
  // The search text defaults to empty, which is part of any text, so leaving it out finds
  // everyone.
  const { search = '', status, rightStatus, joinCode, answerChannel, startDate, endDate, repeatAnswer } = asked
  const own = answersOf(participant)
  const { household } = participant
  // The search text may be part of the house name, the owners' names or a phone. A repeat answer
  // needs more than one answer with a status above 2: statuses 2 and 3 aren't a repeat, 3 and 4
  // are.
  return (
    [household.houseName, ownerNames(household), allPhones(household)].some((text) => text.includes(search.trim())) &&
    (!status || joinStatusOf(own) === status) &&
    (!rightStatus || rightOf(participant) === rightStatus) &&
    joinCodes(own).includes(typedCode(joinCode)) &&
    (!(answerChannel || startDate || endDate) || own.some((answer) => cameSo(answer, asked))) &&
    (!repeatAnswer || own.filter((answer) => answer.status > 2).length > 1)
  )
}

/**
 * Shows the first answer's code as joinCode and all codes together in joinCodes; without an answer
 * both are empty texts. The status sums up all answers of the participant, so it can differ from
 * that of a single record.
 */
function participantRow(participant: Participant): ParticipantRow {
  const { code, household } = participant
  const rightStatus = rightOf(participant)
  const own = answersOf(participant)
  const status = joinStatusOf(own)
  return {
    code,
    name: ownerNames(household),
    totalHouseName: household.houseName,
    totalBuildArea: areaOf(participant),
    status,
    statusText: participantTexts[status],
    rightStatus,
    rightStatusText: rightStatus === 1 ? '正常' : '异常',
    joinCode: own[0]?.joinCode ?? '',
    joinCodes: joinCodes(own),
    phoneList: phonesOf(participant),
  }
}

const recordOf = ({ code, joinCode, status, voteType, joinDate }: Answer): AnswerRecord => ({
  code,
  joinCode,
  status,
  statusText: recordTexts[status],
  voteType,
  joinDate,
  channelText: channelTexts[voteType],
  answerChannelText: channelTexts[voteType],
})

/**
 * Compares with the stored code and fails if there is none, so callers can rely on getting an
 * answer.
 */
const answerByCode = (code: unknown) => answers.find((answer) => answer.code === code) ?? fail('填写记录不存在')
/** Returns the participant of an answer, if the survey has a list of participants. */
const participantIn = (survey: Survey, code: unknown) => (survey.useParticipantFlag ? participantByCode(code) : undefined)

export default service({
  'POST /wj/answer/page': ({ body }: Call<ParticipantFilter>) => {
    // Pages the matching participants before building rows, so that rows are built just for the
    // page that is shown.
    const page = pageOf(
      participantsOf(surveyByCode(body.surveyCode)).filter((participant) => matches(participant, body)),
      body,
    )
    return { ...page, data: page.data.map(participantRow) }
  },

  'POST /wj/answer/no/participant/page': ({ body }: Call<AnswerFilter>) => {
    // The code may be typed in part, since includes is used. The filter also makes a new array,
    // which the reverse below can turn round without touching the stored answers.
    const found = answersTo(surveyByCode(body.surveyCode)).filter(
      (answer) => answer.joinCode.includes(typedCode(body.joinCode)) && cameSo(answer, body),
    )
    const page = pageOf(found.reverse(), body)
    return { ...page, data: page.data.map(recordOf) }
  },

  'POST /wj/participant/answer/list': ({ body }: Call<{ participantCode: string; statusList: number[] }>): AnswerRecord[] => {
    // Which answer counts is decided on all answers of the participant, not on those left by the
    // status filter. If the one that counts has a status that wasn't asked for, no returned row is
    // marked.
    const own = answersOf(participantByCode(body.participantCode))
    return own
      .filter(({ status }) => body.statusList.includes(status))
      .map((answer) => ({ ...recordOf(answer), useThisVote: answer === answerThatCounts(own) }))
      .reverse()
  },

  'GET /wj/participant/answer/content': ({ query }) => ({
    answerQuestionContentResponseList: answerContent(surveyByCode(query.surveyCode), answerByCode(query.submissionCode)),
  }),

  'POST /wj/participant/join/code/bind': ({ body, user }: Call<AnswerCodeBinding & { visitRemark: string }>) => {
    const { status, answerChannel: voteType, participantCode, visitRemark: remark } = body
    // An unknown survey or participant fails here, before an answer is stored.
    const survey = surveyByCode(body.surveyCode)
    const participant = participantIn(survey, participantCode)
    const { joinCode } = takeAnswer(survey, { status, voteType, participantCode, joinCode: body.joinCode })
    // A visit is noted just for a known participant. Status 2 is a code handed out without
    // answers, giving result 101; other statuses give 100.
    if (participant) addSurveyVisit(participant, user, { visitType: 6, visitResult: status === 2 ? 101 : 100, joinCode, remark })
  },

  'POST /wj/answer/custom/submit': ({ body, user }: Call<SurveyCustomAnswerSubmit>) => {
    const { answerChannel: voteType, participantCode, answerResults: results, voiceUrl } = body
    const survey = surveyByCode(body.surveyCode)
    const participant = participantIn(survey, participantCode)
    // Comes before the visit and the SMS because both need the code it returns. Status 3 marks the
    // answer as filled in.
    const { joinCode } = takeAnswer(survey, { status: 3, voteType, participantCode, joinCode: body.joinCode, results, voiceUrl })
    // Without a participant there is no household to visit or to call, so the answer alone is
    // stored.
    if (!participant) return
    // Several phones are joined by slashes, and just the first is used for the call and the SMS.
    const [phone = ''] = ownerPhones(participant.household).split('/')
    // Maps the answer channel to the visit type, which is numbered differently: channel 2, at the
    // door, gives type 3; channel 3, by phone, gives type 1; others give 6.
    const visitType = { 2: 3, 3: 1 }[voteType as number] ?? 6
    addSurveyVisit(participant, user, {
      visitType,
      visitResult: 100,
      joinCode,
      calledPhone: voteType === 3 ? phone : undefined,
      voiceUrl: voteType === 3 ? voiceUrl : undefined,
    })
    // An owner without a phone gets no SMS, even if it was asked for; the answer and the visit
    // stay.
    if (body.smsAdvice && phone) sendVoteCode(phone, joinCode)
  },

  'POST /wj/participant/answer/clear': ({ body }: Call<AnswerDeletion>) => {
    // Found before removal, so an unknown code changes nothing. The copy in deletedAnswers also
    // takes the fields of the request, which win over the answer's own where names are the same.
    const answer = answerByCode(body.submissionCode)
    remove(answers, (other) => other === answer)
    deletedAnswers.push({ ...answer, ...body })
  },

  'POST /wj/survey/participant/visit/list': ({ body }) => visitsTo(participantByCode(body.participantCode)).reverse(),

  'POST /wj/visit/voice/url/add': ({ body }) => {
    // Changes the stored visit itself, so the recording shows up when the visits are listed next.
    const visit = surveyVisits.find(({ code }) => code === body.code) ?? fail('拜访记录不存在')
    visit.voiceUrl = body.voiceUrl
  },
})
