// Summaries that inspectors write of their results, by place, check item and area.
import { requestClient } from '@/common/utils/request'

export const evalItemGatherListPath = '/eval/assign/data/gathercontent/list'
export const evalItemGatherDetailPath = '/eval/assign/data/gathercontent/detail'
export const evalItemGatherUpdatePath = '/eval/assign/data/gathercontent/update'
export const evalSystemGatherPath = '/eval/assign/data/gathercontent/system/get'
export const evalPointGatherDetailPath = '/eval/assign/point/gathercontent/detail'
export const evalPointGatherUpdatePath = '/eval/assign/point/gathercontent/update'
export const evalGatherDetailPath = '/eval/assign/gathercontent/detail'
export const evalGatherUpdatePath = '/eval/assign/gathercontent/update'

export interface GatherDetail {
  gatherContent?: string | null
  gatherUserName?: string | null
  gatherDoneTime?: string | null
  /** A summary has been saved. */
  hasUpdate?: boolean
}

export interface PlaceSummary {
  assignCode: string
  pointCode: string
  content: string
  isFinish: boolean
}

/** Check item. `hasUpdate`: its summary has been written. */
export interface ItemSummaryRow {
  assignDataCode: string
  assignDataName: string
  hasUpdate: boolean
}

export const listItemSummaries = (assignCode: string) => requestClient.get<ItemSummaryRow[] | null>(evalItemGatherListPath, { assignCode })
export const getItemSummary = (query: { assignCode: string; assignDataCode: string }) =>
  requestClient.get<GatherDetail | null>(evalItemGatherDetailPath, query)
export const saveItemSummary = (summary: { assignCode: string; assignDataCode: string; content: string }) =>
  requestClient.post(evalItemGatherUpdatePath, summary)

/** The text that the server writes from the stored results of a place, a check item or both. */
export const getSystemGatherContent = (query: { assignCode: string; pointCode?: string; assignDataCode?: string }) =>
  requestClient.get<string | null>(evalSystemGatherPath, query)

export const getPointSummary = (query: { assignCode: string; pointCode: string }) =>
  requestClient.get<GatherDetail | null>(evalPointGatherDetailPath, query)
/** Saves the summary of a place. The server expects a GET request. */
export const savePointSummary = (summary: PlaceSummary) => requestClient.get(evalPointGatherUpdatePath, summary)

export const getAreaSummary = (query: { assignCode: string; pointCode: string; timeCycleCode?: string; assignDataCode?: string }) =>
  requestClient.get<GatherDetail | null>(evalGatherDetailPath, query)
export const saveAreaSummary = (summary: PlaceSummary & { assignDataCode?: string }) => requestClient.post(evalGatherUpdatePath, summary)
