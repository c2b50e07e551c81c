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

// Tables in which the phone keeps inspections. Pages never read or write them directly: the files beside this one do.

/** A table with one JSON column. All other columns hold texts, so "0012" keeps its zeros. */
export interface LocalTable<Row> {
  name: string
  /** Declared types of the columns, in the order of the table. */
  columns: { [Column in keyof Row]: string }
  key: (keyof Row & string)[]
  json: keyof Row & string
}

const code = 'VARCHAR(50)'

/**
 * Note of a request, written into a record before the record is sent. If the next upload still finds the note, the outcome of the
 * request is unknown.
 */
export interface SendingNote<Body> {
  body: Body
  /**
   * Name of the user who sent the record. After a lost response, a record without photos is only recognised on the server if it has
   * this author, or if the server names no author.
   */
  name?: string
  /**
   * Codes of the records that the server had before the request: none of them is the sent record. For a result at a lift the list is
   * empty, because the result replaces the one that the server had. Undefined if the codes aren't needed, since the record has photos
   * or changes a stored record, or if they couldn't be loaded.
   */
  codesBefore?: string[]
}

/** Author of a waiting record. Waiting records belong to the team: every user of the phone sees and sends them. */
interface Recorded {
  /** Name of the user who recorded or deleted the entry on this phone. Undefined: pages name no author. */
  recordedBy?: string
}

/** Deletion of the stored result that has the code `deletes`. */
export interface LiftDeletion {
  deletes: string
}

/** A check item of a lift, with the change that waits for its upload, if there is one. */
export interface LiftCopyItem extends LiftItem, Recorded {
  actionType?: 'add' | 'edit' | 'delete'
  /** The change was merged with a colleague's newer result, and the user should look at the merged result before the upload. */
  wasJoined?: boolean
  /** The stored result on which the change is based. Undefined: none was known. */
  seen?: Partial<LiftItem>
  degreeLabel?: string
  degreeUnit?: string
  sending?: SendingNote<EvalLayerResult | LiftDeletion>
  /**
   * The waiting change that was replaced when a form sent a newer result to the server. If the server refuses this request, the
   * earlier change comes back.
   */
  earlier?: LiftCopyItem
}

export interface LiftCopyGroup extends LiftGroup<LiftCopyItem> {
  /** Code of the top item above the group. One copy holds the groups of all top items of a lift. */
  topAssignDataCode: string
}

export interface LiftTreeRow {
  assignCode: string
  pointCode: string
  /** "online": the tree as last loaded; "offline": the copy with the changes of this phone. */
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
  /** Code of the unit. */
  pointCode: string
  topAssignDataCode: string
  type: 'house'
  data: Data
  /** Query of the page that stored the row, as JSON. */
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
  /** Number of the item's waiting records, by house. */
  totalInfo?: Record<string, number>
}

export const houseTrees: LocalTable<UnitRow<HouseItemNode[]>> = {
  name: 'eval_offline_structure_info',
  columns: unitColumns,
  key: unitKey,
  json: 'data',
}

/** A result of a house that waits for its upload. */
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
  /** Code of the stored result that this record changes. Empty: the record is a new result. */
  handleCode: string
  /** The server has listed the stored result. If a later list lacks the result, a colleague has deleted the result. */
  wasListed?: boolean
  /** Text of the stored result on which this record is based. Undefined: the record is new, or the text is unknown. */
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

/** Number of records in a row of `houseResults`, stored apart: pages show counts without reading all records. */
interface HouseCountRow extends Omit<HouseResultsRow, 'data'> {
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
  /** Note of an earlier request that sent the finding as a result. The server may have stored this result. */
  asResult?: SendingNote<EvalLayerResult>
  /** Code of an earlier version that has reached the server. The upload deletes the earlier version first. */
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

interface ProjectPartRow {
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

/** A record that this phone has sent lately. `code`: id on the server; `uid`: id on this phone, or else the `code` again. */
interface SentRow {
  code: string
  uid: string
  /** Time of this entry, in milliseconds. */
  data: number
}

export const sentRecords: LocalTable<SentRow> = {
  name: 'eval_sent_record',
  columns: { code, uid: 'VARCHAR(100)', data: 'text' },
  key: ['code'],
  json: 'data',
}

export const allTables = [liftTrees, houseLists, houseTrees, houseResults, houseCounts, findings, projectParts, sentRecords]
