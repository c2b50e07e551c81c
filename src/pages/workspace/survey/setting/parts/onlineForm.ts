import type { SavedPerson, SentRelatedSubject, SurveyOnlineConfig, SurveyOnlineConfigModify } from '@/common/api/wjSurvey'
import { endBeforeStart } from '@/common/utils/canGoOn'
import { numberOf, textOf } from '@/features/survey/surveySheet'
import { personsOf } from './persons'

interface OnlineForm {
  displayOnWechatMini: boolean
  startDate: string
  endDate: string
  showJoinNumSwitch: boolean
  ownerModifyNotices: SavedPerson[]
  twcSwitch: boolean
  /** Unit that keeps the evidence. */
  chainChannel: string
  showAnswerSwitch: boolean
  authType: number[]
  inputPhoneNumSwitch: boolean
  phoneDayVoteTime: number | undefined
  wechatDayVoteTime: number | undefined
  ipDayVoteTime: number | undefined
  questionPageType: number
  signSwitch: boolean
  /** Codes of the linked owners' meetings. */
  related: string[]
}

const codeOf = ({ code, subjectCode, projectKey, surveyCode }: SentRelatedSubject) =>
  textOf(code ?? subjectCode ?? projectKey ?? surveyCode)

/** Turns the server's settings into the form. Missing settings get default values. */
export function readOnlineConfig(stored: Partial<SurveyOnlineConfig>): OnlineForm {
  const { authType, twcConfig, surveyRelateSubjectConfigList: related } = stored
  const ways = Array.isArray(authType) ? authType : [authType].filter((way) => Number(way))
  return {
    displayOnWechatMini: Boolean(stored.displayOnWechatMini ?? true),
    startDate: stored.startDate ?? '',
    endDate: stored.endDate ?? '',
    showJoinNumSwitch: Boolean(stored.showJoinNumSwitch ?? true),
    ownerModifyNotices: personsOf(stored.ownerModifyNotices),
    twcSwitch: Boolean(twcConfig?.openSwitch),
    chainChannel: textOf(twcConfig?.chainChannel),
    showAnswerSwitch: Boolean(stored.showAnswerSwitch),
    authType: ways.map(Number),
    inputPhoneNumSwitch: Boolean(stored.inputPhoneNumSwitch ?? true),
    phoneDayVoteTime: numberOf(stored.phoneDayVoteTime) ?? 3,
    wechatDayVoteTime: numberOf(stored.wechatDayVoteTime) ?? 3,
    ipDayVoteTime: numberOf(stored.ipDayVoteTime) ?? 5,
    questionPageType: numberOf(stored.questionPageType) ?? 1,
    signSwitch: Boolean(stored.signSwitch ?? true),
    related: Array.isArray(related) ? related.map(codeOf).filter(Boolean) : [],
  }
}

type SentMeeting = Partial<Record<'code' | 'subjectCode' | 'title' | 'name' | 'subjectName', string | number>>

/** Returns the meetings that can be linked. The response is the list itself, or holds the list in one of several fields. */
export function offeredMeetings(answer: unknown) {
  const { data, records, list, rows } = Object(answer) as Record<string, unknown>
  const entries: SentMeeting[] = [answer, data, records, list, rows].find(Array.isArray) ?? []
  return entries
    .map(({ code, subjectCode, title, name, subjectName }) => ({
      code: textOf(code || subjectCode),
      title: textOf(title || name || subjectName) || '未命名业主大会',
    }))
    .filter(({ code }) => code)
}

/** Returns the reason why the settings can't be saved yet, or undefined. */
export const whatOnlineLacks = ({ twcSwitch, chainChannel, startDate, endDate }: OnlineForm) =>
  twcSwitch && ['', '0'].includes(chainChannel) ? '请选择存证单位' : endBeforeStart(startDate, endDate)

/** Returns the data to save. Some fields, such as the limits per day, have other names here than in the loaded settings. */
export function onlineConfigToSave(form: OnlineForm, surveyCode: string): SurveyOnlineConfigModify {
  const { related, phoneDayVoteTime, wechatDayVoteTime, ipDayVoteTime, ...same } = form
  return {
    ...same,
    surveyCode,
    phoneDayAnswerTime: numberOf(phoneDayVoteTime) ?? 3,
    wechatDayAnswerTime: numberOf(wechatDayVoteTime) ?? 3,
    ipDayAnswerTime: numberOf(ipDayVoteTime) ?? 5,
    chainChannel: numberOf(form.chainChannel) ?? '',
    relateSubjectList: related,
    publicStatus: form.displayOnWechatMini,
  }
}
