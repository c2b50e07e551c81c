// The older questionnaires: projects, forms, the households that are asked, and their answers. At the door: `partakerHouses.ts`.
import { requestClient, silentRequestConfig, type PageWithTotal } from '@/common/utils/request'

// --- Projects

export const wjProjectPagePath = '/wj/project/page'
export const wjProjectStatusModifyPath = '/wj/project/status/modify'
export const wjPartakerCountPath = '/wj/partaker/count'
export const wjProjectSettingGetPath = '/wj/project/setting/get'
export const wjProjectSettingUpdatePath = '/wj/project/setting/update'
export const wjProjectNotEndListPath = '/wj/project/not/end/list'

export interface OpenQuestionnaire {
  name: string
  projectKey: string
}

/** Returns the questionnaires that haven't ended and whose name contains `name`. */
export const listOpenQuestionnaires = (name = '') => requestClient.get<OpenQuestionnaire[]>(wjProjectNotEndListPath, { name })

export interface WjProject extends OpenQuestionnaire {
  /** 1 not published, 2 running, 3 paused, 4 ended. */
  status: number
  statusMsg: string
  /** Number of households on the list of the questionnaire. Without a list, anybody may answer. */
  partakerNum?: number
  /** Number of answers: `joinNum` for a questionnaire with a list of households, `resultNum` without a list. */
  joinNum?: number
  resultNum?: number
  effTime?: string
  expTime?: string
}

export interface WjProjectSetting {
  name: string
  /** HTML. */
  desc: string
  effDate: string
  expDate: string
}

export const listQuestionnaires = (body: { title: string; pageNo: number; pageSize: number }) =>
  requestClient.post<PageWithTotal<WjProject>>(wjProjectPagePath, body)
/** Returns how many households a publication takes from the quota. */
export const countPartakers = (projectKey: string) => requestClient.get<number>(wjPartakerCountPath, { projectKey })
/** 2 publishes or resumes, 3 pauses. */
export const changeQuestionnaireStatus = (body: { projectKey: string; status: 2 | 3 }) =>
  requestClient.post(wjProjectStatusModifyPath, body)
export const getQuestionnaireSettings = (key: string) => requestClient.get<WjProjectSetting>(wjProjectSettingGetPath, { key })
export const updateQuestionnaireSettings = (body: WjProjectSetting & { projectKey: string }) =>
  requestClient.post(wjProjectSettingUpdatePath, body)

// --- The form

export const wjProjectInfoPath = '/wj/project/info'
export const wjProjectItemListPath = '/wj/project/item/list'
export const wjFormItemLogicListPath = '/wj/form/item/logic/list'
export const wjProjectThemePath = '/wj/project/theme'

export type WjProjectInfo = Pick<WjProjectSetting, 'name' | 'desc'>

export interface WjOption {
  label: string
  /** 0 is the "other" option, which takes free text. */
  value: number
}

export interface WjItemSettings {
  options?: WjOption[]
  /** For uploads: the highest number of files, and "image/*" for photos. */
  fileCountLimit?: number
  accept?: string
  /** For sliders. */
  min?: number
  max?: number
  step?: number
  /** For stars. */
  count?: number
  allowHalf?: boolean
}

export interface WjFormItem {
  formItemId: number
  type: number
  label: string
  expand?: WjItemSettings | null
}

export const getQuestionnaireInfo = (projectKey: string) => requestClient.get<WjProjectInfo>(wjProjectInfoPath, { projectKey })
/** The display rules and the theme apply only to the page on which residents answer. The app only writes them to the console. */
export const getFormLogic = (projectKey: string) => requestClient.get(wjFormItemLogicListPath, { projectKey }, silentRequestConfig)
export const getFormTheme = (projectKey: string) => requestClient.get(wjProjectThemePath, { projectKey }, silentRequestConfig)
export const listFormItems = (projectKey: string) => requestClient.get<WjFormItem[]>(wjProjectItemListPath, { projectKey })

// --- What was filled in

export const wjProjectResultPagePath = '/wj/project/result/page'
export const wjProjectResultDetailPath = '/wj/project/result/detail'
export const wjResultInvalidPath = '/wj/result/invalid'
export const wjOfflineCodeGetPath = '/wj/offline/code/get'
export const wjProjectRecordingPath = '/wj/project/recording'
export const wjProjectTicketResultAddPath = '/wj/project/ticket/result/add'
export const wjPartakerOfflineResultAddPath = '/wj/partaker/offline/result/add'

export type WjAnswerValue = string | number | (string | number)[] | null

export interface WjItemAnswer {
  formItemId: number
  /** The answer: numbers of the chosen options, typed text, or for files the JSON text of a `WjFile[]`. */
  formItemValue: WjAnswerValue
  /** The answer in words; for files, their addresses. */
  formItemText: unknown
}

export interface WjFile {
  fileName: string
  url: string
}

export interface WjResult {
  id: number
  voteCode: string
  channelText: string
  createDate: string
}

/** An answer with its question. Type 21 is a signature. */
export interface WjAnsweredItem extends WjItemAnswer {
  formItemLabel: string
  formItemType: number
}

export interface WjResultDetail {
  resultId: number
  projectKey: string
  voteCode: string
  channelText: string
  /** Empty if the questionnaire has no list of households. */
  partakerName: string
  houseName: string
  formItemInfos: WjAnsweredItem[]
}

export interface WjRecording {
  projectKey: string
  /** -1 if the questionnaire has no list of households. */
  partakerId: number | string
  voteCode: string
  originalData: WjItemAnswer[]
  /** Sends the code to the partaker. */
  isSend: boolean
  /** Result and type of the visit: 100 and 3 at the door, otherwise null. */
  visitResult: number | null
  visitType: number | null
}

interface WjCorrection extends Pick<WjRecording, 'projectKey' | 'originalData'> {
  resultId: number | string
}

export interface WjResultSearch {
  projectKey: string
  voteCode: string
  pageNo: number
  pageSize: number
}

export const listResults = (body: WjResultSearch) => requestClient.post<PageWithTotal<WjResult>>(wjProjectResultPagePath, body)

/** Returns one result by its id, or all results of a partaker. */
export const getResultDetail = (body: { resultId: number | string | null; partakerId: number | string | null }) =>
  requestClient.post<WjResultDetail[]>(wjProjectResultDetailPath, body)

/** Deletes a result with its answers and its vote code. */
export const invalidateResult = (resultId: number) => requestClient.post(wjResultInvalidPath, { resultId })

/** Returns a new vote code, which belongs to no household yet. */
export const getVoteCode = (projectKey: string) => requestClient.get<string>(wjOfflineCodeGetPath, { projectKey, partakerId: -1 })
export const recordResult = (body: WjRecording) => requestClient.post(wjProjectRecordingPath, body)
/** Records the answers of a questionnaire on paper. */
export const addPaperResult = ({ projectKey, voteCode, originalData }: Pick<WjRecording, 'projectKey' | 'voteCode' | 'originalData'>) =>
  requestClient.post(wjProjectTicketResultAddPath, { projectKey, voteCode, originalData })
/** Replaces all answers of a result. */
export const replaceAnswers = ({ projectKey, resultId, originalData }: WjCorrection) =>
  requestClient.post(wjPartakerOfflineResultAddPath, { projectKey, resultId, originalData })

// --- The households that are asked

export const wjPartakerPagePath = '/wj/partaker/page'

export interface WjPartaker {
  id: number
  partakerName: string
  /** 1 not filled in, 2 filled in, 3 has a code, 4 handed in and not yet entered. */
  voteStatus: number
  voteStatusMsg: string
  totalHouseName: string
  phoneNum?: string
  totalVoteCode?: string
  totalVoteChannel?: string
}

export interface WjPartakerSearch {
  search: string
  projectKey: string
  voteStatus: number | null
  pageNo: number
  pageSize: number
}

export const listPartakers = (body: WjPartakerSearch) => requestClient.post<PageWithTotal<WjPartaker>>(wjPartakerPagePath, body)
