// Surveys: the list, the detail and the settings of each.
import { requestClient, type ReplyEnvelope } from '@/common/utils/request'
import type { VoteChannel } from './pollBallot'
import type { SentOption, SentQuestion } from './wjSheet'

type Code = string | number | null

export const wjSurveyPagePath = '/wj/survey/page'
export const wjSurveyDetailPath = '/wj/survey/detail'
export const wjSurveyInfoPath = '/wj/survey/info'

export interface SurveyRow {
  code: string
  title?: string
  /** 1 not published, 5 not begun, 6 running, 7 ended. */
  status?: number | string
  statusText?: string
  /** 1: a satisfaction survey. */
  type?: number | string
  typeText?: string
  /** The cover. */
  image?: string
  communityId?: number | string | null
  communityName?: string
  /** "YYYY-MM-DD HH:mm:ss". */
  startDate?: string
  endDate?: string
  /** Time left while the survey runs. The app shows the days if more than 1 is left, otherwise the hours. */
  dayCountdown?: number
  hourCountdown?: number
  /** Only the households on the list of participants can answer. Without this flag, anybody can. */
  useParticipantFlag?: boolean | number | string
  /** Answers received. */
  submissionCount?: number | null
  /** Share of the participants who have answered, by number and by area: "12.50%". */
  votePercent?: string
  areaPercent?: string
  /** Return visits to come, and owner changes that wait for the audit. */
  appointmentCount?: number
  ownerModifyCount?: number
  description?: string
  scopeDescription?: string
}

export interface SurveyDetail extends SurveyRow {
  mergeTypeText?: string
  /** Number of participants, and the total area of their houses in m². */
  totalRights?: number
  totalRightsArea?: number
  /** Persons in charge. The first of the two lists that has a value counts. */
  contactUserList?: SurveyContact[] | null
  contactList?: SurveyContact[] | null
  /** Ways to answer the survey. Servers return them in one of these four fields. */
  answerChannelTextList?: string[] | null
  answerChannelList?: (VoteChannel | number | string)[] | null
  publishChannels?: string
  answerChannelText?: string
  /** Company that keeps the answers as evidence, if `openSwitch` is on. */
  surveyChainConfig?: { openSwitch?: boolean; notaryCompanyName?: string } | null
  /** URL-encoded address of the notice: "https%3A%2F%2F…". */
  notice?: string
  schedule?: string
  questionList?: SentQuestion[] | null
}

export interface SurveyContact {
  name?: string
  contactName?: string
  realName?: string
  phone?: string
  contactPhone?: string
}

export interface SurveySearch {
  title: string
  communityId: number | string | null
  /** Null: all. */
  status: number | null
  pageNo: number
  pageSize: number
}

interface RowCounts {
  totalPage?: number | null
  total?: number | null
  totalCount?: number | null
}

type Rows<Row> = Row[] | (RowCounts & { data?: Row[]; list?: Row[] }) | null

/** The rows and their counts stand in `data` or beside it. */
export type SurveyPageReply<Row> = ReplyEnvelope<Rows<Row>> & RowCounts & { list?: Row[] }

export const listSurveys = (body: SurveySearch): Promise<SurveyPageReply<SurveyRow>> =>
  requestClient.post<Rows<SurveyRow>>(wjSurveyPagePath, body)
export const getSurveyDetail = (surveyCode: string) => requestClient.get<SurveyDetail | null>(wjSurveyDetailPath, { surveyCode })
export const getSurveyInfo = (surveyCode: string) => requestClient.get<SurveyRow | null>(wjSurveyInfoPath, { surveyCode })

// --- Settings

export const wjSurveyConfigGetPath = '/wj/survey/config/get'
export const wjSurveyOnlineConfigModifyPath = '/wj/survey/online/config/modify'
export const wjSurveyNoticeConfigModifyPath = '/wj/survey/notice/config/modify'
export const wjSurveySatisfactionConfigModifyPath = '/wj/survey/satisfaction/config/modify'
export const wjSurveySatisfactionQuestionListPath = '/wj/survey/satisfaction/question/list'

/** Person in the settings of a survey. Servers use different names for a field: the first name with a value counts. */
export type SentPerson = Partial<
  Record<'code' | 'userCode' | 'id' | 'value' | 'name' | 'nick' | 'userName' | 'phone' | 'mobile' | 'phoneNum', Code>
>

export interface SavedPerson {
  code: string
  name: string
  phone: string
}

/** How residents answer online. */
export interface SurveyOnlineConfig {
  displayOnWechatMini: boolean
  /** When it can be answered online; empty: as long as the survey runs. */
  startDate: string | null
  endDate: string | null
  showJoinNumSwitch: boolean
  /** People who are notified of changed owner data. */
  ownerModifyNotices: SentPerson[] | null
  /** The unit `chainChannel` keeps evidence of each answer, if `openSwitch` is on. */
  twcConfig: { openSwitch?: boolean; chainChannel?: Code } | null
  /** Residents see which houses have answered. */
  showAnswerSwitch: boolean
  /** How residents prove who they are; 1: by SMS. */
  authType: number[] | Code
  inputPhoneNumSwitch: boolean
  /** Highest number of answers in a day from one phone number, one WeChat account and one IP address. */
  phoneDayVoteTime: Code
  wechatDayVoteTime: Code
  ipDayVoteTime: Code
  /** 0 all questions on one page, 1 one by one. */
  questionPageType: Code
  signSwitch: boolean
  /** Owners' meetings that belong to the survey. */
  surveyRelateSubjectConfigList: SentRelatedSubject[] | null
}

/** Owners' meeting of a survey. Servers use different names for its code: the first name with a value counts. */
export type SentRelatedSubject = Partial<
  Record<'code' | 'subjectCode' | 'projectKey' | 'surveyCode' | 'title' | 'subjectTitle' | 'name' | 'projectName' | 'surveyTitle', Code>
>

export interface SurveyOnlineConfigModify {
  surveyCode: string
  authType: number[]
  signSwitch: boolean
  showJoinNumSwitch: boolean
  inputPhoneNumSwitch: boolean
  phoneDayAnswerTime: number
  wechatDayAnswerTime: number
  ipDayAnswerTime: number
  twcSwitch: boolean
  /** Empty: none. */
  chainChannel: number | ''
  ownerModifyNotices: SavedPerson[]
  /** Codes of owners' meetings. */
  relateSubjectList: string[]
  publicStatus: boolean
  startDate: string
  endDate: string
  showAnswerSwitch: boolean
  displayOnWechatMini: boolean
  questionPageType: number
}

/** Reminders, and the people who get them. */
export interface SurveyNoticeConfig {
  surveyEndNoticeConfigResponse?: { endNoticeFlag?: boolean; noticeDateList?: string[] | null; userList?: SentPerson[] | null } | null
  addNewAnswerNoticeConfigResponse?: { addNewAnswerNoticeFlag?: boolean; addNewAnswerNoticeUserList?: SentPerson[] | null } | null
}

export interface SurveyNoticeConfigModify {
  surveyCode: string
  /** Times are "YYYY-MM-DD HH:mm". */
  surveyEndNoticeConfigRequest: { endNoticeFlag: boolean; noticeDateList: string[]; noticeUserList: SavedPerson[] }
  addNewAnswerNoticeRequest: { addNewAnswerNoticeFlag: boolean; addNewAnswerNoticeUserList: SavedPerson[] }
}

/** Settings for the satisfaction rate: the answers that count as satisfied, and the number by which they are divided. */
export interface SurveySatisfactionConfig {
  /** Denominator for the share of satisfied answers: 1 all participants, 2 the received answers. */
  denominatorType: Code
  numeratorConfigList: SentNumerator[] | null
}

export interface SentNumerator {
  questionCode?: Code
  questionType?: Code
  questionTitle?: string | null
  description?: string | null
  /** Options of a single choice. */
  valueList?: Code[] | null
  /** Range of a slider or of stars. */
  minValue?: Code
  maxValue?: Code
}

export interface SurveySatisfactionConfigModify {
  surveyCode: string
  denominatorType: number
  numeratorConfigList: { questionCode: string; valueList: string[]; minValue: number | '' | null; maxValue: number | '' | null }[]
}

/** A question that may count for the satisfaction. */
export interface SentSatisfactionQuestion extends Pick<
  SentQuestion,
  'code' | 'type' | 'questionType' | 'title' | 'questionTitle' | 'description' | 'expand'
> {
  optionList?: SentOption[] | null
  valueList?: Code[] | null
}

export const getOnlineConfig = (surveyCode: string) =>
  requestClient.get<Partial<SurveyOnlineConfig> | null>(wjSurveyConfigGetPath, { surveyCode, type: 1 })
export const getNoticeConfig = (surveyCode: string) =>
  requestClient.get<SurveyNoticeConfig | null>(wjSurveyConfigGetPath, { surveyCode, type: 2 })
export const getSatisfactionConfig = (surveyCode: string) =>
  requestClient.get<Partial<SurveySatisfactionConfig> | null>(wjSurveyConfigGetPath, { surveyCode, type: 3 })
export const saveOnlineConfig = (body: SurveyOnlineConfigModify) => requestClient.post(wjSurveyOnlineConfigModifyPath, body)
export const saveNoticeConfig = (body: SurveyNoticeConfigModify) => requestClient.post(wjSurveyNoticeConfigModifyPath, body)
export const saveSatisfactionConfig = (body: SurveySatisfactionConfigModify) =>
  requestClient.post(wjSurveySatisfactionConfigModifyPath, body)
export const listSatisfactionQuestions = (surveyCode: string) =>
  requestClient.get<SentSatisfactionQuestion[] | { data?: SentSatisfactionQuestion[] } | null>(wjSurveySatisfactionQuestionListPath, {
    surveyCode,
  })

/** Loads whether a survey has a list of participants. */
export const usesParticipants = (surveyCode: string) =>
  requestClient.post<{ useParticipantFlag?: boolean | null } | null>(wjSurveyConfigGetPath, { surveyCode, type: 4 })
export const getAnsweringConfig = (surveyCode: string) =>
  requestClient.post<{ signSwitch?: boolean | string | number | null; questionPageType?: Code } | null>(wjSurveyConfigGetPath, {
    surveyCode,
    type: 1,
  })
