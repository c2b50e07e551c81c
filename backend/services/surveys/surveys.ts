/*
 * Builds the survey rows and details that the replies carry. Status, turnout, countdown and counts
 * are worked out from the records on each call, so an answer that was entered or deleted shows at
 * once. rowOf makes the common part, and detailOf extends it with the sheet, the totals and the
 * evidence settings. The list, the detail and the info call therefore agree on their shared
 * fields.
 */
import type { SurveyDetail, SurveyRow, SurveySearch } from '@/common/api/wjSurvey'
import type { PageOfRows } from '@/common/utils/request'
import { countWaiting } from '../../records/appointments/appointments'
import { communityById } from '../../records/communities/communities'
import { noticePage, noticesOf } from '../../records/communities/notices'
import { ownerChanges } from '../../records/communities/ownerChanges'
import { evidenceUnits } from '../../records/meetings/evidence'
import { timeLeft } from '../../records/meetings/meeting'
import { cents, percentText } from '../../records/meetings/rates'
import { answersOf, answersTo, joinStatusOf } from '../../records/surveys/answers'
import { areaOf, participantsOf, type Participant } from '../../records/surveys/participants'
import { sheetOf } from '../../records/surveys/sheets'
import { kinds, statusOf, type Survey } from '../../records/surveys/survey'
import { surveyByCode, surveys } from '../../records/surveys/surveys'
import { surveySettingsOf } from '../../records/surveys/surveySettings'
import { pageOf, service, type Call } from '../../service'

const statusTexts: Record<number, string> = { 1: '待发布', 5: '未开始', 6: '进行中', 7: '已结束' }

const totalArea = (participants: Participant[]) => cents(participants.reduce((sum, participant) => sum + areaOf(participant), 0))

/** Returns the turnout in per cent of the participants and of their area. For a survey without participants: the number of answers. */
function turnoutOf(survey: Survey): Pick<SurveyRow, 'submissionCount' | 'votePercent' | 'areaPercent'> {
  // Status 2 and below doesn't count as an answer. Both percentages are left out here, as there is
  // no list to measure against.
  if (!survey.useParticipantFlag) return { submissionCount: answersTo(survey).filter(({ status }) => status > 2).length }
  const everybody = participantsOf(survey)
  // Filters participants, not answers, so a household counts once however many records it has. If
  // 10 of 40 households answered and they hold 300 of 1000 in area, the shares are 25 and 30 per
  // cent.
  const answered = everybody.filter((participant) => joinStatusOf(answersOf(participant)) > 2)
  return {
    votePercent: percentText(answered.length, everybody.length),
    areaPercent: percentText(totalArea(answered), totalArea(everybody)),
  }
}

function rowOf(survey: Survey): SurveyRow {
  const { code, title, communityId, image, type, startDate, endDate, useParticipantFlag, description, scopeDescription } = survey
  const status = statusOf(survey)
  // Time left is given only while the survey is running (6). In other states both figures are 0.
  const { hours, days } = status === 6 ? timeLeft(endDate) : { hours: 0, days: 0 }
  // Changes are matched by community, not by survey, so surveys of one community that use a
  // participant list show the same number.
  const changes = ownerChanges.filter((change) => change.communityId === communityId && change.checkStatus === 1)
  return {
    code,
    title,
    communityId,
    communityName: communityId ? communityById(communityId).name : '',
    image,
    type,
    typeText: kinds[type],
    status,
    statusText: statusTexts[status],
    startDate,
    endDate,
    hourCountdown: hours,
    dayCountdown: days,
    useParticipantFlag,
    description,
    scopeDescription,
    ...turnoutOf(survey),
    appointmentCount: countWaiting(code),
    ownerModifyCount: useParticipantFlag ? changes.length : 0,
  }
}

function detailOf(survey: Survey, origin: string): SurveyDetail {
  const { mergeTypeText, contactUserList, channels, schedule } = survey
  const { openSwitch, chainChannel } = surveySettingsOf(survey.code).online.twcConfig
  // Only the first notice is used. Without one, the field in the reply stays undefined.
  const [notice] = noticesOf(survey.communityId)
  const everybody = participantsOf(survey)
  // The channel may be stored as text, so it is converted before the comparison. A channel without
  // a matching unit gives an empty name. The notice address is encoded as a whole, so its own
  // slashes and question mark don't mix with a link that carries it.
  return {
    ...rowOf(survey),
    mergeTypeText,
    contactUserList,
    answerChannelList: channels,
    schedule,
    totalRights: everybody.length,
    totalRightsArea: totalArea(everybody),
    surveyChainConfig: {
      openSwitch,
      notaryCompanyName: evidenceUnits.find(({ channel }) => channel === Number(chainChannel))?.channelName ?? '',
    },
    notice: notice && encodeURIComponent(noticePage(origin, notice)),
    questionList: sheetOf(survey).questionList,
  }
}

export default service({
  'POST /wj/survey/page': ({ body }: Call<SurveySearch>): PageOfRows<SurveyRow> => {
    // A status or community that is null or missing doesn't restrict the search, and neither does
    // a blank title, since every title includes the empty text. The conditions that are given must
    // all hold.
    const { status, title = '', communityId } = body
    const page = pageOf(
      surveys.filter(
        (survey) =>
          (status == null || statusOf(survey) === status) &&
          survey.title.includes(title.trim()) &&
          (communityId == null || survey.communityId === Number(communityId)),
      ),
      body,
    )
    // Only the surveys of the page are turned into rows, because each row goes through the answers
    // or participants of its survey.
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /wj/survey/detail': ({ query, origin }) => detailOf(surveyByCode(query.surveyCode), origin),

  'GET /wj/survey/info': ({ query }) => {
    // The code is picked out only to keep it from the reply.
    const { code: _code, ...row } = rowOf(surveyByCode(query.surveyCode))
    return row
  },

  'POST /wj/answer/ticket/get': ({ body }) => sheetOf(surveyByCode(body.surveyCode)),
})
