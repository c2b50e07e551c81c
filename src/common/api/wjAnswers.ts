// Answers to a survey: its participants, the records of their answers, and the visits to them.
import { requestClient, type PageWithTotal } from '@/common/utils/request'
import type { VoteChannel } from './pollBallot'
import type { OwnerDataChange, VisitRecord } from './pollElectors'
import type { SurveyAnswerResult } from './wjSheet'

// --- Lists

export const wjAnswerPagePath = '/wj/answer/page'
export const wjAnswerNoParticipantPagePath = '/wj/answer/no/participant/page'
export const wjParticipantAnswerListPath = '/wj/participant/answer/list'

/** A household that takes part. */
export interface ParticipantRow {
  /** Participant code: the first of `code`, `participantCode` and `partakerCode` that has a value. */
  code?: string
  participantCode?: string
  partakerCode?: string
  submissionCode?: string
  name?: string
  joinCode?: string
  /** All its join codes as one text. */
  joinCodes?: string
  /** 1 has not joined, 2 joined and has not answered, 3 answered, 4 waits for the counting. */
  status?: number
  statusText?: string
  /** Right to answer the survey; 1: in order. */
  rightStatus?: number
  rightStatusText?: string
  totalHouseName?: string
  /** In m². */
  totalBuildArea?: number | string | null
  phoneList?: string[] | null
}

/** Answer to a survey, or a join code that waits for its answer. */
export interface AnswerRecord {
  /** Submission code. If `code` is missing, `submissionCode` holds it. Users know the record by its `joinCode`. */
  code?: string
  submissionCode?: string
  joinCode?: string
  /** 2 joined, 3 answered, 4 given and not yet counted. */
  status?: number
  statusText?: string
  voteType?: VoteChannel
  /** Text of `voteType`. `listParticipantAnswers` returns this text as `answerChannelText` instead. */
  channelText?: string
  answerChannelText?: string
  /** Time of the answer; before the answer, time of joining. If `joinDate` is missing, `doneDate` holds this time. */
  joinDate?: string
  doneDate?: string
  /** This record counts for the participant. */
  useThisVote?: boolean
  participantCode?: string
  partakerCode?: string
}

/** Conditions that are not set are left out. */
export interface AnswerFilter {
  surveyCode: string
  joinCode: string
  /** 1 online, 2 offline, 3 by phone. */
  answerChannel?: number
  /** "YYYY-MM-DD HH:mm:ss", or empty. */
  startDate: string
  endDate: string
}

export interface ParticipantFilter extends AnswerFilter {
  /** House, name or phone number. */
  search: string
  status?: number
  rightStatus?: number
  /** Only participants who answered more than once. */
  repeatAnswer: boolean
}

interface PageAsked {
  pageNo: number
  pageSize: number
}

export const listAnswers = (body: ParticipantFilter & PageAsked) =>
  requestClient.post<PageWithTotal<ParticipantRow> | null>(wjAnswerPagePath, body)
export const listAnswersWithoutParticipant = (body: AnswerFilter & PageAsked) =>
  requestClient.post<PageWithTotal<AnswerRecord> | null>(wjAnswerNoParticipantPagePath, body)
/** Returns all records of a participant. */
export const listParticipantAnswers = (participantCode: string) =>
  requestClient.post<AnswerRecord[] | null>(wjParticipantAnswerListPath, { participantCode, statusList: [2, 3, 4] })

// --- One answer

export const wjParticipantAnswerContentPath = '/wj/participant/answer/content'
export const wjParticipantAnswerClearPath = '/wj/participant/answer/clear'
export const wjParticipantJoinCodeBindPath = '/wj/participant/join/code/bind'
export const wjAnswerCustomSubmitPath = '/wj/answer/custom/submit'
export const wjAnswerOfflineSubmitPath = '/wj/answer/offline/submit'

/** A question with its answer in words. */
export interface SurveyAnswerContent {
  questionCode?: string
  title?: string
  type?: number | string
  sortOrder?: number | string | null
  /** The answer: a text, a list of texts, or the files of an upload. */
  text?: unknown
  /** Shown instead of `text` if `text` is empty. */
  value?: unknown
}

export interface AnswerDeletion {
  surveyCode: string
  submissionCode: string
  /** 1 given twice, 2 entered wrongly, 0 another reason, told in `invalidReason`. */
  invalidType: number
  invalidReason: string
  voucherImageUrlList: string[]
}

export interface AnswerCodeBinding {
  surveyCode: string
  participantCode?: string
  /** 2 joined, 4 given and not yet counted. */
  status: number
  answerChannel: VoteChannel
  /** Missing: the server assigns a code. */
  joinCode?: string
}

/** An answer that staff enter in the office. */
export interface SurveyCustomAnswerSubmit {
  surveyCode: string
  answerChannel: VoteChannel
  /** Send the join code to the owner. */
  smsAdvice: boolean
  answerResults: SurveyAnswerResult[]
  /**
   * Code of the participant. In a survey without a list of participants: code of the record that the answer completes, or empty for a
   * new record.
   */
  participantCode: string
  /** Missing: the server assigns a code. */
  joinCode?: string
  /** Recording of an answer by phone. */
  voiceUrl?: string
}

/** An answer taken from a household at its door. */
export interface SurveyOfflineAnswerSubmit {
  surveyCode: string
  participantCode: string
  custCode: string
  answerResults: SurveyAnswerResult[]
  /** Send the join code to the owner. */
  smsAdvice: boolean
  /** The address of the signature, or an empty text. */
  content: { signImage: string }
}

/** Codes under which the server has recorded an answer. */
export interface SubmittedAnswer {
  joinCode?: string
  submissionId?: number | string
  submissionCode?: string
}

export const getAnswerContent = (query: { submissionCode: string; surveyCode: string }) =>
  requestClient.get<{ answerQuestionContentResponseList?: SurveyAnswerContent[] | null } | null>(wjParticipantAnswerContentPath, query)
export const clearAnswer = (body: AnswerDeletion) => requestClient.post(wjParticipantAnswerClearPath, body)
/** Records that a participant has joined or answered, without the answers. */
export const bindAnswerCode = (body: AnswerCodeBinding) =>
  requestClient.post(wjParticipantJoinCodeBindPath, { ...body, visitRemark: '手工录入' })
export const submitCustomAnswer = (body: SurveyCustomAnswerSubmit) => requestClient.post(wjAnswerCustomSubmitPath, body)
export const submitOfflineAnswer = (body: SurveyOfflineAnswerSubmit) =>
  requestClient.post<SubmittedAnswer | null>(wjAnswerOfflineSubmitPath, body)

// --- Visits

export const wjSurveyParticipantVisitListPath = '/wj/survey/participant/visit/list'
export const wjVisitVoiceUrlAddPath = '/wj/visit/voice/url/add'

type Images = string[] | string | null

/** A visit as the server returns it. Its details are in `content`, which may be JSON text, or beside `content`. */
export interface SentSurveyVisit extends Omit<VisitRecord, 'visitType' | 'visitImage' | 'rightVisit' | 'changeVisit'> {
  visitType?: number | string | null
  /** 910, 911 and 935: data of the household were changed. */
  visitResult?: number | string | null
  visitImage?: Images
  answerImage?: Images
  visitRemark?: string
  content?: SurveyVisitContent | string | null
}

export interface SurveyVisitContent
  extends
    OwnerDataChange,
    Pick<
      VisitRecord,
      | 'houseName'
      | 'channelTxt'
      | 'joinName'
      | 'joinPhone'
      | 'wechatNick'
      | 'wechatHeadImg'
      | 'voiceUrl'
      | 'calledPhone'
      | 'callChannel'
      | 'remark'
    > {
  visitImage?: Images
  answerImage?: Images
  voteImage?: Images
}

export const listParticipantVisits = (participantCode: string) =>
  requestClient.post<SentSurveyVisit[] | null>(wjSurveyParticipantVisitListPath, { participantCode })
/** `code` is that of the visit. */
export const addSurveyRecording = (body: { surveyCode: string; code: string; voiceUrl: string }) =>
  requestClient.post(wjVisitVoiceUrlAddPath, body)
