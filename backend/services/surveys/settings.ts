/*
 * Reads and changes the settings of a survey, which surveySettingsOf hands out in three parts:
 * online, notice and satisfaction. A modify call replaces its part as a whole and stores it under
 * the field names that the read calls return, so the translation from request names happens on
 * writing.
 */
import type {
  SentSatisfactionQuestion,
  SurveyNoticeConfigModify,
  SurveyOnlineConfigModify,
  SurveySatisfactionConfigModify,
} from '@/common/api/wjSurvey'
import { meetingByCode } from '../../records/meetings/activities'
import { sheetOf } from '../../records/surveys/sheets'
import { surveyByCode } from '../../records/surveys/surveys'
import { surveySettingsOf } from '../../records/surveys/surveySettings'
import { fail, service, type Call } from '../../service'

/** Types of the questions whose answers can be good or bad: single choices, sliders and stars. */
const rated = [5, 10, 15, 16]

export default service({
  'GET /wj/survey/config/get': ({ query }) => {
    const { online, notice, satisfaction } = surveySettingsOf(query.surveyCode)
    // The query carries the type as text, so '2' is converted before it picks the notice settings.
    // A type without an entry ends in fail.
    return { 1: online, 2: notice, 3: satisfaction }[Number(query.type)] ?? fail('演示服务未提供此接口')
  },

  'POST /wj/survey/config/get': ({ body }) => {
    const { useParticipantFlag } = surveyByCode(body.surveyCode)
    // Type 4 is answered from the survey record itself, not from its settings.
    if (Number(body.type) === 4) return { useParticipantFlag }
    return Number(body.type) === 1 ? surveySettingsOf(body.surveyCode).online : fail('演示服务未提供此接口')
  },

  'POST /wj/survey/online/config/modify': ({ body }: Call<SurveyOnlineConfigModify>) => {
    // The fields picked out here and on the next line are stored under another name or in another
    // shape. The rest is stored as sent.
    const { surveyCode, twcSwitch, chainChannel, relateSubjectList, publicStatus, ...settings } = body
    const { phoneDayAnswerTime, wechatDayAnswerTime, ipDayAnswerTime, ...same } = settings
    // The spread comes first, so publicStatus wins over a displayOnWechatMini that the body may
    // also carry. A setting missing from the body is not carried over from the old object.
    surveySettingsOf(surveyCode).online = {
      ...same,
      displayOnWechatMini: publicStatus,
      twcConfig: { openSwitch: twcSwitch, chainChannel },
      phoneDayVoteTime: phoneDayAnswerTime,
      wechatDayVoteTime: wechatDayAnswerTime,
      ipDayVoteTime: ipDayAnswerTime,
      surveyRelateSubjectConfigList: relateSubjectList.map(meetingByCode).map(({ code, title }) => ({ code, title })),
    }
  },

  'POST /wj/survey/notice/config/modify': ({ body }: Call<SurveyNoticeConfigModify>) => {
    const { endNoticeFlag, noticeDateList, noticeUserList } = body.surveyEndNoticeConfigRequest
    surveySettingsOf(body.surveyCode).notice = {
      surveyEndNoticeConfigResponse: { endNoticeFlag, noticeDateList, userList: noticeUserList },
      addNewAnswerNoticeConfigResponse: body.addNewAnswerNoticeRequest,
    }
  },

  'POST /wj/survey/satisfaction/config/modify': ({ body }: Call<SurveySatisfactionConfigModify>) => {
    const questions = sheetOf(surveyByCode(body.surveyCode)).questionList ?? []
    surveySettingsOf(body.surveyCode).satisfaction = {
      denominatorType: body.denominatorType,
      numeratorConfigList: body.numeratorConfigList.map((chosen) => {
        // The type and title are copied into the settings on saving. A code that is not in the
        // sheet leaves both undefined and doesn't fail.
        const question = questions.find(({ code }) => code === chosen.questionCode)
        return { ...chosen, questionType: question?.type, questionTitle: question?.title }
      }),
    }
  },

  'GET /wj/survey/satisfaction/question/list': ({ query }): SentSatisfactionQuestion[] =>
    (sheetOf(surveyByCode(query.surveyCode)).questionList ?? []).filter(({ type }) => rated.includes(Number(type))),
})
