import type { EvalHousePoint } from '@/common/api/evalPlaces'
import type {
  EvalFinding,
  EvalLayerResult,
  EvalPointItemNode,
  EvalResultButton,
  LiftGroup,
  LiftItem,
  ResultIssue,
} from '@/common/api/evalResults'
import type { MediaItem } from '@/common/utils/imageTools'

// What the inspections keep on the phone. Pages don't come here: they call what stands beside this file.

/** One JSON column holds the records of a row; all others hold texts, and "0012" stays as it is. */
export interface LocalTable<Row> {
  name: string
  /** Their declared types, in the order of the columns. */
  columns: { [Column in keyof Row]: string }
  key: (keyof Row & string)[]
  json: keyof Row & string
}

const code = 'VARCHAR(50)'

/** Written into a record before it is sent. One that is found there later stands for an answer that never came. */
export interface SendingNote<Body> {
  body: Body
  /** Under this name the server knows it, whoever uses the phone by then. Older notes have none. */
  name?: string
  /** Codes of the records that were there before, or of those alike. Left out where its photos tell it from all others, and in older notes. */
  alike?: string[]
}

/** What waits on this phone is a team's: everybody sees and sends it. */
interface Recorded {
  /** Who has recorded it here, or deleted it. Older records don't tell. */
  recordedBy?: string
}

/** The code of a result that shall go. */
export interface LiftDeletion {
  deletes: string
}

/** A check item of a lift, with the change that waits for its upload. */
export interface LiftCopyItem extends LiftItem, Recorded {
  actionType?: 'add' | 'edit' | 'delete'
  /** What a colleague has recorded has joined it, which it will take the place of: somebody has to look at it first. */
  wasJoined?: boolean
  /** The stored result that the change was made from. Older records don't tell. */
  seen?: Partial<LiftItem>
  degreeLabel?: string
  degreeUnit?: string
  sending?: SendingNote<EvalLayerResult | LiftDeletion>
  /** The change that waited before the one that is being sent: it comes back should the server refuse that. */
  earlier?: LiftCopyItem
}

export interface LiftCopyGroup extends LiftGroup<LiftCopyItem> {
  /** All check items of a lift lie in one copy, whichever top item their flow began with. */
  topAssignDataCode: string
}

export interface LiftTreeRow {
  assignCode: string
  pointCode: string
  /** "online": as last fetched; "offline": the copy that is worked on. */
  type: 'online' | 'offline'
  data: LiftCopyGroup[]
}

export const liftTrees: LocalTable<LiftTreeRow> = {
  name: 'eval_lift_pat_info',
  columns: { assignCode: code, pointCode: code, type: code, data: 'text' },
  key: ['assignCode', 'pointCode', 'type'],
  json: 'data',
}

interface UnitRow<Data> {
  assignCode: string
  /** The unit. */
  pointCode: string
  topAssignDataCode: string
  type: 'house'
  data: Data
  /** The query of the page that stored it, as JSON. */
  initOptions: string
}

const unitColumns = { assignCode: code, pointCode: code, topAssignDataCode: code, type: code, data: 'text', initOptions: 'text' }
const unitKey: (keyof UnitRow<unknown>)[] = ['assignCode', 'pointCode', 'topAssignDataCode']

export const houseLists: LocalTable<UnitRow<EvalHousePoint[]>> = {
  name: 'eval_offline_list_info',
  columns: unitColumns,
  key: unitKey,
  json: 'data',
}

export interface HouseItemNode extends EvalPointItemNode {
  subList?: HouseItemNode[]
  /** How many records of the item wait, by house. */
  totalInfo?: Record<string, number>
}

export const houseTrees: LocalTable<UnitRow<HouseItemNode[]>> = {
  name: 'eval_offline_structure_info',
  columns: unitColumns,
  key: unitKey,
  json: 'data',
}

/** A result of a house, recorded without a network. */
export interface EvalOfflineHouseRecord {
  uid: string
  checkLocation: false
  videos: []
  voices: []
  images: MediaItem[]
  buttonValue: number
  scoreValue: number
  content: string
  suffix: string
  assignCode: string
  pointCode: string
  assignDataCode: string
  latitude: string
  longitude: string
  issueLst: string[]
  selectedIssueIds: string[]
  issues: ResultIssue[]
  /** Of the stored result that this one changes; empty when there is none. */
  handleCode: string
  /** A list has shown that result: missing there, it has been deleted. */
  wasListed?: boolean
  /** The text of that result as this one was made from it. Older records don't tell. */
  seenContent?: string
  isMultiData: true
  pointFullName: string
  doneTime: string
  doneUserName: string
  button?: EvalResultButton
  sending?: SendingNote<EvalLayerResult>
}

export interface HouseResultsRow {
  assignCode: string
  unitCode: string
  pointCode: string
  assignDataCode: string
  data: EvalOfflineHouseRecord[]
}

export const houseResults: LocalTable<HouseResultsRow> = {
  name: 'eval_offline_house_detail_info',
  columns: { assignCode: code, unitCode: code, pointCode: code, assignDataCode: code, data: 'text' },
  key: ['assignCode', 'pointCode', 'assignDataCode'],
  json: 'data',
}

/** How many records a row of results holds: counting them must not mean reading them. */
export interface HouseCountRow extends Omit<HouseResultsRow, 'data'> {
  data: number
}

export const houseCounts: LocalTable<HouseCountRow> = {
  name: 'eval_house_count',
  columns: houseResults.columns,
  key: ['assignCode', 'pointCode', 'assignDataCode'],
  json: 'data',
}

/** A finding that waits for its upload. */
export interface EvalWaitHandleRecord extends Recorded {
  code: string
  assignDataCode: string
  assignCode: string
  communityId: string
  images: MediaItem[]
  voices: []
  videos: []
  longitude: string
  latitude: string
  content: string
  buttonValue: 0
  scoreLimit: 5
  scoreValue: 5
  status: false
  createTime: string
  degreeCode: number | string
  degreeLabel: string
  degreeUnit: string
  degreeCount: number | ''
  sending?: SendingNote<EvalFinding>
  /** Of the result that it was to be: the server may have that one. */
  asResult?: SendingNote<EvalLayerResult>
  /** What the server has of it from an earlier try. */
  replaces?: string
}

export interface FindingsRow {
  assignCode: string
  communityId: string
  assignDataCode: string
  assignDataName: string
  dataLst: EvalWaitHandleRecord[]
}

export const findings: LocalTable<FindingsRow> = {
  name: 'eval_wait_handle_list',
  columns: { assignCode: code, communityId: code, assignDataCode: code, assignDataName: 'VARCHAR(256)', dataLst: 'text' },
  key: ['assignCode', 'communityId', 'assignDataCode'],
  json: 'dataLst',
}

export type ProjectPart = 'checkItem' | 'noLeafcheckItem' | 'issues' | 'button' | 'floorPoint' | 'liftPoint' | 'publicPoint'

export interface ProjectPartRow {
  assignCode: string
  type: ProjectPart
  data: unknown[]
}

export const projectParts: LocalTable<ProjectPartRow> = {
  name: 'eval_project_info',
  columns: { assignCode: code, type: 'VARCHAR(20)', data: 'text' },
  key: ['assignCode', 'type'],
  json: 'data',
}

/** What has lately left this phone: the stored result, and the record that it came from. */
export interface SentRow {
  code: string
  uid: string
  /** When, in milliseconds. */
  data: number
}

export const sentRecords: LocalTable<SentRow> = {
  name: 'eval_sent_record',
  columns: { code, uid: 'VARCHAR(100)', data: 'text' },
  key: ['code'],
  json: 'data',
}

export const allTables = [liftTrees, houseLists, houseTrees, houseResults, houseCounts, findings, projectParts, sentRecords]
