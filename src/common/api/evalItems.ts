// Check items of an inspection project.
import { requestClient, type RequestConfig } from '@/common/utils/request'
import type { EvalPointItemNode, EvalResultRecord, ResultFile } from './evalResults'

export const evalCheckItemTreePath = '/eval/assign/data/selected/tree'
export const evalNoLeafCheckItemTreePath = '/eval/assign/data/noleaf/selected/tree'
export const evalRootItemListPath = '/eval/app/assigndata/root/list'
export const evalItemByCycleListPath = '/eval/app/assigndata/bycycle/list'
export const evalNextLevelResultListPath = '/eval/app/assign/nextlevel/result/list'

export interface EvalCheckItemNode {
  code: string
  /** Missing for items at the top of the tree. */
  parentCode?: string
  assignDataName: string
  assignDataDesc?: string
  leaf?: boolean
  /** 1 lift, 2 documents, 3 house, 0 others. */
  dataType: number | string
  /** The most points that the item can get. */
  score?: number
  subNodes?: EvalCheckItemNode[] | null
}

/** A check item with its scores and results in one cycle. */
export interface EvalItemInCycle extends EvalPointItemNode {
  assignDataCode: string
  assignDataName: string
  currentScore?: number
  totalScore?: number
  percent100?: number
  /** Results of the item. Missing for the items at the top of the tree. */
  handles?: EvalItemHandle[] | null
}

/** Result in the `handles` of a check item. The result's code is called `handleCode`, and `pointCode` may be missing. */
export type EvalItemHandle = Omit<EvalResultRecord, 'code' | 'pointCode'> & { handleCode: string; pointCode?: string }

export interface EvalCycleLevel {
  list: EvalItemInCycle[] | null
  currentScore?: number
  totalScore?: number
  percent100?: number
}

interface EvalCycleQuery {
  assignCode: string
  cycleCode: string
  communityId: string | number
  /** Empty at the top. */
  parentCode: string
  /** Whether the reply contains the items' results. The app asks for them only below the top of the tree. */
  isReturnResults: boolean
}

export const getEvalCheckItemTree = (code: string, config?: RequestConfig) =>
  requestClient.get<EvalCheckItemNode[] | null>(evalCheckItemTreePath, { code }, config)
/** Returns the tree without its leaves. */
export const getEvalNoLeafCheckItemTree = (code: string, config?: RequestConfig) =>
  requestClient.get<EvalCheckItemNode[] | null>(evalNoLeafCheckItemTreePath, { code }, config)
export const listEvalRootItems = (code: string) => requestClient.get<EvalPointItemNode[] | null>(evalRootItemListPath, { code })
export const listEvalItemsInCycle = (query: EvalCycleQuery) => requestClient.get<EvalCycleLevel | null>(evalItemByCycleListPath, query)
export const listNextLevelResults = (assignCode: string, assignDataCode: string) =>
  requestClient.post<EvalPointItemNode[] | null>(evalNextLevelResultListPath, {
    limitNum: 0,
    assignDataCodes: [assignDataCode],
    assignCode,
  })

// --- Check items at one place

export const evalPointItemListPath = '/eval/app/point/assigndata/list'
export const evalResultQrcodeItemListPath = '/eval/assign/result/qrcode/assigndata/list'
export const evalPublicAreaItemListPath = '/eval/app/publicarea/assigndata/list'
export const evalPublicAreaItemCreatePath = '/eval/app/publicarea/assigndata/create'

/** A check item at one place with its result. */
export interface EvalItemAtPoint {
  /** Code of the check item. In an `EvalScannedResult`, use `assignDataCode` instead. */
  code: string
  assignDataCode?: string
  name: string
  pointCode: string
  /** Full name with the places above, joined by "/". */
  pointName: string
  /** The item has a result. */
  check?: boolean
  buttonValue?: number
  content?: string
  imageLst?: ResultFile[] | null
  videoLst?: ResultFile[] | null
  voiceLst?: ResultFile[] | null
}

/**
 * Result to which a scanned code belongs. Its check item is the entry of `dataLst` whose `assignDataCode` equals
 * `selectedAssignDataCode`.
 */
export interface EvalScannedResult {
  assignCode: string
  selectedAssignDataCode: string
  dataLst: EvalItemAtPoint[] | null
}

/** `itemId`: 1 floor, 2 lift, 4 documents. */
export const listPointItems = (query: { pointCode: string; assignCode: string; itemId: number }) =>
  requestClient.get<EvalItemAtPoint[] | null>(evalPointItemListPath, query)
export const getScannedEvalResult = (qrcode: string) =>
  requestClient.get<EvalScannedResult | null>(evalResultQrcodeItemListPath, { qrcode })
export const listPublicAreaItems = (assignCode: string, config?: RequestConfig) =>
  requestClient.get<{ code: string; name: string }[] | null>(evalPublicAreaItemListPath, { assignCode }, config)
export const createPublicAreaItem = (body: { assignCode: string; title: string }) => requestClient.post(evalPublicAreaItemCreatePath, body)
