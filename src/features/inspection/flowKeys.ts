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

// Records that the pages of an inspection hand to the pages that follow: `put` before the next page opens, then `read` on that page,
// or `take` if no other page needs the record. The records survive a restart of the app, so that work goes on without a network.

/** Hands on a value that is stored as JSON text. */
function handOverText<Value>(key: string) {
  const text = handOver<string>(key)
  const put = (value?: Value) => text.put(value === undefined ? undefined : JSON.stringify(value))
  const read = () => parseJson(text.read() ?? '') as Value | undefined
  return {
    put,
    read,
    /** Reads and removes the value: it is gone after a page reload. */
    takeOnce() {
      const value = read()
      put()
      return value
    },
  }
}

// --- The project and the chosen top item

/**
 * Type of the project, as in its `assignType`: 1 inspection, 2 assessment, 3 supervision. One exception: for an assessment whose
 * results are buttons, the pages for lifts and houses get 1. With 1 their forms offer the project's buttons, with 2 a score.
 */
export const evalCurrentProjectAssignType = handOver<number>('evalCurrentProjectAssignType')
export const evalCurrentProjectEvalType = handOver<number | string>('evalCurrentProjectEvalType')
export const evalCurrentProjectSelectItemDataType = handOver<number | string>('evalCurrentProjectSelectItemDataType')
export const evalTopAssignDataCode = handOver<string>('evalTopAssignDataCode')
export const evalDegreeLevelList = handOver<EvalDegreeLevel[]>('evalDegreeLevelList')

// --- Assessments, and inspections of several areas

export const evalGovProjectInfo = handOver<EvalAssignInfo>('evalGovProjectInfo')
/** Point that is assessed; without a `pointCode` the project's own community. */
export const evalGovCurrentPoint = handOver<Partial<Omit<EvalAccessPoint, 'pointCode'>> & { pointName: string; pointCode: string | null }>(
  'evalGovCurrentPoint',
)
export const evalGovButtonList = handOver<EvalResultButton[]>('evalGovButtonList')
export const evalGovIssueList = handOver<EvalIssueGroup[]>('evalGovIssueList')
/** The check item whose result is edited. Its `handles` hold only this result. */
export const evalGovCurrentPatInfo = handOver<EvalItemInCycle>('evalGovCurrentPatInfo')
export const evalAssignDataItemDesc = handOver<string>('evalAssignDataItemDesc')

export const evalCurrentMultiple = handOver<EvalAccessPoint & { fullName: string }>('evalCurrentMultiple')
export const evalMultipleButtonList = handOver<EvalResultButton[]>('evalMultipleButtonList')
export const evalMultipleIssueList = handOver<EvalIssueGroup[]>('evalMultipleIssueList')
/** Result that is edited: of a lift's check item, or of an area. */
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
/** Unit and house that are open now. */
export const evalCurrentUnitCode = handOver<string>('evalCurrentUnitCode')
export const evalCurrentHouse = handOver<EvalHousePoint>('evalCurrentHouse')
/** Result that is edited: stored on the server, or waiting on this phone. */
export const evalHousePatInfo = handOver<EvalResultRecord | ListedHouseRecord>('evalHousePatInfo')

// --- Findings taken on the spot

/** The check item that gets a new result. */
interface ItemToRecord {
  assignDataCode: string
  assignDataName: string
  communityName?: string
  /** Highest possible score. */
  scoreLimit?: number
}

/** A finding that becomes part of a result, or the stored result that is edited. */
export interface TidyEntry extends Partial<EvalResultRecord> {
  /** The top item that a finding belongs to. */
  checkItemInfo?: { assignDataName: string; code: string }
  degreeLabel?: string
  degreeUnit?: string
}

/** Form of a result that couldn't be saved on the server, to be kept on this phone as a finding. */
interface FormToKeep {
  /** Text of the finding, including the names of item, place and issues. */
  content: string
  imageLst: UploadItem[]
  /** Code of the check item. */
  code: string
  degreeInfo: { code: number | string; label: string; unit: string }
  degreeCount: string
  /** Request without a response: the server may have stored the form as a result. */
  sending?: SendingNote<EvalLayerResult>
  /** Number of further pages to close once the finding is saved: those that the form's own save would have closed. */
  pages: number
}

export const evalCurrentAddCheckItemInfo = handOver<ItemToRecord>('evalCurrentAddCheckItemInfo')
export const evalPatCurrentTidyContent = handOverText<TidyEntry[]>('evalPatCurrentTidyContent')
/**
 * Result that couldn't be saved on the server, for the page that saves it on this phone as a finding. Removed once the finding is
 * saved.
 */
export const patAddWithoutNetwork = handOver<FormToKeep>('CURRENT_PAT_ADD_NO_NET_INFO')

// --- Supervision

export const workspaceSupervisionProjectInfo = handOver<EvalAssignInfo>('workspaceSupervisionProjectInfo')
export const workspacePropertySupervisionProjectInfo = handOver<EvalAssignInfo & { projectName?: string; name?: string }>(
  'workspacePropertySupervisionProjectInfo',
)

// --- The inspection point by point

/** A place to choose; `key` is its code. */
interface PlaceTile {
  name: string
  key: string
  isLeaf: boolean
}

/**
 * A place above the chosen one. `list`: the tiles among which the user chose this place, if there were any. The top level has neither
 * name nor key.
 */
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

/** Texts for a photo's watermark. The camera page removes them, so a form reads them once and passes them on with each photo. */
export const watermarkTexts = handOverText<WatermarkPointInfo>(pointInfoKey)

// --- Signing in at a project

export interface EvalSignSetting {
  /** Place where workers sign in. */
  position: [longitude: number, latitude: number]
  /** Largest distance from this place, in metres. */
  distanceLimits: number | string
  address: string
  /** Workers take a photo whenever they sign in. */
  takePhotosFlag?: boolean
}

export const evalProjectSignInfo = handOver<EvalSignSetting>('evalProjectSignInfo')
