// Results of inspections: check items with their results, and findings that are put into a result later.
import { requestClient, type PageOfRows, type RequestConfig } from '@/common/utils/request'
import { assertImagesUploaded } from '@/common/utils/imageTools'

// --- What is checked

export const evalPointItemTreePath = '/eval/app/point/assigndata/tree'
export const evalPointItemSimpleTreePath = '/eval/app/point/assigndata/simple/tree'

/** Button with which an inspector rates a check item, such as "合格" (passed). */
export interface EvalResultButton {
  /** Number of the button. In a result, 0 means that the inspector has chosen no button. */
  value: number
  label: string
  color: string
}

export interface ResultIssue {
  issueFullTitle: string
  issueId?: string
  issueTitle?: string
}

/** A photo or file of a stored result. */
export interface ResultFile {
  url: string
  title?: string
  name?: string
}

/** Check item, or a group with the items and groups below it in `subList`. */
export interface EvalPointItemNode {
  /** The items of a lift carry `code` and `name` instead. */
  assignDataCode?: string
  assignDataName?: string
  assignDataFullName?: string
  assignDataDesc?: string
  leaf?: boolean
  dataType?: number | string
  evalType?: number | string
  /** The most points that the item can get. */
  score?: number
  finish?: number
  total?: number
  /** Number of stored results of the item. */
  totalNum?: number
  subList?: EvalPointItemNode[]
}

/** An item of a lift with its current result. */
export interface LiftItem {
  code: string
  name: string
  desc?: string
  pointName?: string
  /** The item has a result. */
  check?: boolean
  /** Code of the stored result; empty if there is none. */
  handleCode?: string
  buttonValue?: number
  /** Button with the number `buttonValue`. The server may leave it out. */
  button?: EvalResultButton
  scoreValue?: number
  /** The most points that the item can get. */
  score?: number
  content?: string
  /** Complete text of the result, composed by the server. */
  fullContent?: string
  suffix?: string
  latitude?: string
  longitude?: string
  imageLst?: ResultFile[]
  issues?: ResultIssue[]
  selectedIssueIds?: string[]
  degreeCode?: number | string
  degreeText?: string
  degreeUnitText?: string
  degreeCount?: number | ''
  doneTime?: string
  doneUserName?: string
}

/** The check items of a lift in their groups. */
export interface LiftGroup<Item = LiftItem> {
  assignDataCode: string
  assignDataName: string
  finish?: number
  total?: number
  subList: Item[]
}

/** Group as the server sends it: `code` and `name` may replace `assignDataCode` and `assignDataName`. An empty list may be missing. */
export interface SentLiftGroup extends Partial<Omit<LiftGroup, 'subList'>> {
  code?: string
  name?: string
  subList?: LiftItem[] | null
}

export async function getPointItemTree(
  query: { assignCode: string; topAssignDataCode: string; pointCode: string },
  config?: RequestConfig,
) {
  const reply = await requestClient.get<SentLiftGroup[] | null>(evalPointItemTreePath, query, config)
  const named = (group: SentLiftGroup): LiftGroup => ({
    ...group,
    assignDataCode: group.assignDataCode || group.code || '',
    assignDataName: group.assignDataName || group.name || '',
    subList: group.subList ?? [],
  })
  return { ...reply, data: reply.data?.map(named) }
}
export const getPointItemSimpleTree = (
  body: { assignCode: string; topAssignDataCode: string; pointCode?: string },
  config?: RequestConfig,
) => requestClient.post<EvalPointItemNode[] | null>(evalPointItemSimpleTreePath, body, config)

// --- Results

export const evalLayerEnterPath = '/eval/app/assign/layer/enter'
export const evalResultDeletePath = '/eval/assign/result/delete'
export const evalPointResultListPath = '/eval/assign/data/point/result/list'
export const evalPointItemResultPath = '/eval/assign/point/assigndata/result'

/** A result on its way to the server. */
export interface EvalLayerResult {
  checkLocation: false
  videos: []
  voices: []
  images?: { url: string }[]
  /** 0: none. */
  buttonValue?: number
  content: string
  assignCode: string
  pointCode: string | null
  assignDataCode: string
  scoreValue: number
  latitude: string
  longitude: string
  issueLst?: string[]
  /** Position at the place in words, such as "东边" (on the east side). */
  suffix?: string
  /** Code of the stored result that is changed; empty for a new result. */
  handleCode?: string
  /** The place may have several results of the item. */
  isMultiData?: boolean
  degreeCode?: number | string
  degreeCount?: number
  files?: ResultFile[]
  /** Codes of the findings that become part of this result. The server then no longer lists them as waiting. */
  waitHandleCodes?: string[]
}

/** A stored result. */
export interface EvalResultRecord {
  /** Sent as `handleCode` when the result is changed. */
  code: string
  assignDataCode: string
  assignDataName?: string
  /** Code of the place. If this is the code of the check item, the result belongs to no place. */
  pointCode: string
  pointName?: string
  pointFullName?: string
  communityName?: string
  button?: EvalResultButton
  buttonValue?: number
  scoreValue?: number
  scoreLimit?: number
  content?: string
  fullContent?: string
  suffix?: string
  imageLst?: ResultFile[]
  fileLst?: ResultFile[]
  issues?: ResultIssue[]
  selectedIssueIds?: string[]
  degreeCode?: number | string
  degreeText?: string
  degreeUnitText?: string
  degreeCount?: number | ''
  doneTime?: string
  doneUserName?: string
}

export interface ResultListQuery {
  assignCode: string
  assignDataCode: string
  communityId: string | number
  /** Limits the list to the results at this place. */
  pointCode?: string
  pageNo: number
  pageSize: number
}

/** Returns the code of the stored result. Rejects without a request while a photo isn't uploaded. */
export const saveEvalPatResult = async (body: EvalLayerResult, config?: RequestConfig) => {
  assertImagesUploaded(body, 'saveEvalPatResult')
  return requestClient.post<string>(evalLayerEnterPath, body, config)
}

/** Stores a result that has no `handleCode`. The server replaces the present result of the same check item at the same place. */
export const saveEvalResult = async (body: EvalLayerResult, config?: RequestConfig) => {
  assertImagesUploaded(body, 'saveEvalResult')
  return requestClient.post<string>(evalLayerEnterPath, body, config)
}

/** Deletes a stored result. May return a `handleCode` for the next result of the check item. */
export const deleteEvalResult = (body: { assignCode: string; code: string }, config?: RequestConfig) =>
  requestClient.post<string | null>(evalResultDeletePath, body, config)
/** Deletes the result of a check item at a place, for callers that don't know the result's code. */
export const deleteEvalResultAt = (body: { assignCode: string; pointCode: string; assignDataCode: string }) =>
  requestClient.post<string | null>(evalResultDeletePath, body)

export const listPointItemResults = (query: ResultListQuery, config?: RequestConfig) =>
  requestClient.get<PageOfRows<EvalResultRecord>>(evalPointResultListPath, query, config)
export const getPointItemResult = (query: { assignCode: string; pointCode: string; assignDataCode: string }) =>
  requestClient.get<EvalResultRecord | null>(evalPointItemResultPath, query)

// --- Findings taken on the spot

export const evalWaitHandleEnterPath = '/eval/app/assign/waithandle/enter'
export const evalWaitHandleListPath = '/eval/app/assign/waithandle/list'
export const evalWaitHandleDeletePath = '/eval/app/assign/waithandle/delete'

/** A finding on its way to the server. */
export interface EvalFinding {
  assignDataCode: string
  assignCode: string
  communityId: string
  images: { url: string }[]
  voices: []
  videos: []
  longitude: string
  latitude: string
  content: string
}

/** A finding that the server keeps. */
export interface PendingFinding {
  code: string
  createTime: string
  content?: string
  buttonValue?: number
  imageLst?: ResultFile[]
  videoLst?: ResultFile[]
  voiceLst?: ResultFile[]
  fileLst?: ResultFile[]
}

export interface EvalPendingGroup {
  assignDataCode: string
  assignDataName: string
  dataLst: PendingFinding[]
}

interface FindingListQuery {
  /** Despite the name, `false` lists the findings that still wait. `true` lists those that have become part of a result. */
  waitHandle: boolean
  communityId: string | number
  assignCode: string
}

/** Returns the code of the finding. */
export const saveWaitHandleRecord = (body: EvalFinding, config?: RequestConfig) =>
  requestClient.post<string>(evalWaitHandleEnterPath, body, config)
export const listWaitHandleRecords = (query: FindingListQuery, config?: RequestConfig) =>
  requestClient.get<EvalPendingGroup[] | null>(evalWaitHandleListPath, query, config)
export const deleteWaitHandleRecords = (codes: string[], config?: RequestConfig) =>
  requestClient.post(evalWaitHandleDeletePath, { codes }, config)
