import type { EvalItemInCycle } from '@/common/api/evalItems'
import type { EvalAccessPoint, EvalAddrTreeNode, EvalHousePoint, EvalLiftPoint } from '@/common/api/evalPlaces'
import type { EvalAssignInfo, EvalDegreeLevel, EvalIssueGroup } from '@/common/api/evalProjects'
import type { EvalLayerResult, EvalResultButton, EvalResultRecord } from '@/common/api/evalResults'
import { pointInfoKey, type WatermarkPointInfo } from '@/common/photos/cameraSession'
import type { UploadItem } from '@/common/utils/imageTools'
import { parseJson } from '@/common/utils/parseJson'
import { handOver } from '@/runtime'
import type { ListedHouseRecord } from './houseRecords'
import type { LiftCopyItem, SendingNote } from './localTables'

// What the pages of an inspection leave for those that follow: `put` before the next page opens, `read` there.
// They outlive a restart, so that started work goes on without a network.

/** A value that lies in the store as JSON text. */
function handOverText<Value>(key: string) {
  const text = handOver<string>(key)
  const put = (value?: Value) => text.put(value === undefined ? undefined : JSON.stringify(value))
  const read = () => parseJson(text.read() ?? '') as Value | undefined
  return {
    put,
    read,
    /** For one page only, and not for that one either when it is loaded anew. */
    takeOnce() {
      const value = read()
      put()
      return value
    },
  }
}

// --- The project, and the check item that was chosen at the top

/** 1: a result needs a button; otherwise it is a score. */
export const evalCurrentProjectAssignType = handOver<number>('evalCurrentProjectAssignType')
export const evalCurrentProjectEvalType = handOver<number | string>('evalCurrentProjectEvalType')
export const evalCurrentProjectSelectItemDataType = handOver<number | string>('evalCurrentProjectSelectItemDataType')
export const evalTopAssignDataCode = handOver<string>('evalTopAssignDataCode')
export const evalDegreeLevelList = handOver<EvalDegreeLevel[]>('evalDegreeLevelList')

// --- Assessments, and inspections of several areas

export const evalGovProjectInfo = handOver<EvalAssignInfo>('evalGovProjectInfo')
/** Without a code: the project's own community. */
export const evalGovCurrentPoint = handOver<Partial<Omit<EvalAccessPoint, 'pointCode'>> & { pointName: string; pointCode: string | null }>(
  'evalGovCurrentPoint',
)
export const evalGovButtonList = handOver<EvalResultButton[]>('evalGovButtonList')
export const evalGovIssueList = handOver<EvalIssueGroup[]>('evalGovIssueList')
/** The check item whose first result is edited. */
export const evalGovCurrentPatInfo = handOver<EvalItemInCycle>('evalGovCurrentPatInfo')
export const evalAssignDataItemDesc = handOver<string>('evalAssignDataItemDesc')

export const evalCurrentMultiple = handOver<EvalAccessPoint & { fullName: string }>('evalCurrentMultiple')
export const evalMultipleButtonList = handOver<EvalResultButton[]>('evalMultipleButtonList')
export const evalMultipleIssueList = handOver<EvalIssueGroup[]>('evalMultipleIssueList')
/** The result that is edited: that of a lift's check item, or one of those that an area has. */
export const evalMultiplePatInfo = handOver<(LiftCopyItem & { showType: 'lift' }) | (EvalResultRecord & { showType?: undefined })>(
  'evalMultiplePatInfo',
)

// --- Lifts and houses

export const evalLiftButtonList = handOver<EvalResultButton[]>('evalLiftButtonList')
export const evalLiftIssueList = handOver<EvalIssueGroup[]>('evalLiftIssueList')
export const evalLiftPointEditInfo = handOver<EvalLiftPoint>('evalLiftPointEditInfo')
/** The check item whose result is recorded. */
export const evalLiftPatInfo = handOver<LiftCopyItem>('evalLiftPatInfo')
export const evalHouseButtonList = handOver<EvalResultButton[]>('evalHouseButtonList')
export const evalHouseIssueList = handOver<EvalIssueGroup[]>('evalHouseIssueList')
/** The unit and the house that are open now. */
export const evalCurrentUnitCode = handOver<string>('evalCurrentUnitCode')
export const evalCurrentHouse = handOver<EvalHousePoint>('evalCurrentHouse')
/** The result that is edited: one of the server's, or one that waits on this phone. */
export const evalHousePatInfo = handOver<EvalResultRecord | ListedHouseRecord>('evalHousePatInfo')

// --- Findings taken on the spot

/** The check item that gets a new result. */
export interface ItemToRecord {
  assignDataCode: string
  assignDataName: string
  communityName?: string
  /** The most points that it can get. */
  scoreLimit?: number
}

/** A finding that becomes part of a result, or the stored result that is edited. */
export interface TidyEntry extends Partial<EvalResultRecord> {
  /** The top item that a finding belongs to. */
  checkItemInfo?: { assignDataName: string; code: string }
  degreeLabel?: string
  degreeUnit?: string
}

/** The form of a result that couldn't be saved, on its way to this phone. */
export interface FormToKeep {
  /** Begins with item, place and issues. */
  content: string
  imageLst: UploadItem[]
  /** Of the check item. */
  code: string
  degreeInfo: { code: number | string; label: string; unit: string }
  degreeCount: string
  /** The server may have this form as a result. */
  sending?: SendingNote<EvalLayerResult>
  /** How many pages its own save would have closed: they go with the one that keeps it. */
  pages: number
}

export const evalCurrentAddCheckItemInfo = handOver<ItemToRecord>('evalCurrentAddCheckItemInfo')
export const evalPatCurrentTidyContent = handOverText<TidyEntry[]>('evalPatCurrentTidyContent')
/** Stays until it is stored on this phone. */
export const patAddWithoutNetwork = handOver<FormToKeep>('CURRENT_PAT_ADD_NO_NET_INFO')

// --- Supervision

export const workspaceSupervisionProjectInfo = handOver<EvalAssignInfo>('workspaceSupervisionProjectInfo')
export const workspacePropertySupervisionProjectInfo = handOver<EvalAssignInfo & { projectName?: string; name?: string }>(
  'workspacePropertySupervisionProjectInfo',
)

// --- The inspection point by point

/** A place to choose; `key` is its code. */
export interface PlaceTile {
  name: string
  key: string
  isLeaf: boolean
}

/** A level that was walked through, with the tiles that it showed. The first has neither name nor key. */
export interface PlaceLevel {
  name?: string
  key?: string
  list: PlaceTile[]
}

export const evalCurrentAssignCode = handOverText<string>('evalCurrentAssignCode')
export const evalCurrentCommunity = handOverText<{ name: string; id: string | number }>('evalCurrentCommunity')
/** `itemId`: 1 floor, 2 lift, 3 public area, 4 documents. */
export const evalCurrentType = handOverText<{ name: string; itemId: number }>('evalCurrentType')
export const evalPointTree = handOverText<EvalAddrTreeNode[]>('evalPointTree')
export const evalCurrentPointHistory = handOverText<PlaceLevel[]>('evalCurrentPointHistory')
export const evalCurrentSelectPoint = handOverText<PlaceTile>('evalCurrentSelectPoint')

// --- Photos

/** What the camera prints. Its page removes the texts: a form reads them once and gives them to each photo. */
export const watermarkTexts = handOverText<WatermarkPointInfo>(pointInfoKey)

// --- Signing in at a project

export interface EvalSignSetting {
  /** Where workers sign: longitude and latitude. */
  position: [longitude: number, latitude: number]
  /** How far from there, in metres. */
  distanceLimits: number | string
  address: string
  /** A photo goes with every sign. */
  takePhotosFlag?: boolean
}

export const evalProjectSignInfo = handOver<EvalSignSetting>('evalProjectSignInfo')
