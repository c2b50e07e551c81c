// Inspection projects: what they are, how their results are given, their cycles, their workers and what they cost.
import { requestClient, type PageOfRows, type RequestConfig } from '@/common/utils/request'
import type { EvalResultButton } from './evalResults'

export const evalAssignInfoPath = '/eval/assign/info'
export const evalAssignListPath = '/eval/assign/list'
export const evalWorkStatisticListPath = '/eval/assign/workstatistic/list'
export const evalTimeCycleListPath = '/eval/app/point/timecycle/list'

export interface EvalAssignInfo {
  assignCode: string
  assignName: string
  /** 1 inspection, 2 assessment, 3 supervision. A project without a type is an inspection. */
  assignType?: number
  /**
   * 10 inspection, 12 inspection of several areas, 20 assessment by cycle, 21 assessment by place, 30 property supervision, 31 asset
   * supervision.
   */
  evalType: number | string
  /** How inspectors record a result: 1 with buttons, 2 with a score. */
  btnType?: number
  communityId: number | string
  communityName: string
}

/** Work of one person for a project. */
export interface EvalWorkload {
  userCode: string
  /** In points. */
  totalWeight: number
  /** Checks made. */
  totalNum: number
  details?: { assignDataName: string; num: number; weight: number }[] | null
}

/** A project on the list. */
export interface EvalProjectRow {
  assignCode: string
  assignName: string
  assignImage: string
  evalType: number
  evalTypeText: string
  communityInfo?: { name: string }[]
  /** The inspected places in words, if `evalType` is 12 or 21. */
  pointLevel1Text?: string
  /** 1 not published yet, 3 paused; any other: published. */
  status: number
  /** For published projects: 1 not started, 2 under way; any other value: over. */
  process: number
  startTime: string
  endTime: string
  /** `passCount`: how many people serve it. */
  spec?: { passCount: number }
}

export interface EvalProjectQuery {
  /** 0: all. */
  assignType: number
  process: number
  /** 0 all, 1 not published yet, 2 published, 3 paused. */
  status: number
  /** Part of the name. */
  title: string
  communityIds: number[]
  pageNo: number
  pageSize: number
}

export interface EvalTimeCycle {
  cycleCode: string
  cycleTitle: string
  /** State of the cycle in words: over, under way or to come. */
  timeText: string
  /** 1 under way, 2 over; any other value: not started. */
  timeStatus: number
  percent100: number
}

export const getEvalAssignInfo = (code: string) => requestClient.post<EvalAssignInfo>(evalAssignInfoPath, { code })
export const listEvalWorkloads = (assignCode: string) =>
  requestClient.post<EvalWorkload[] | null>(evalWorkStatisticListPath, { assignCode })
export const listEvalProjects = (body: EvalProjectQuery) => requestClient.post<PageOfRows<EvalProjectRow>>(evalAssignListPath, body)
export const listEvalTimeCycles = (query: { assignCode: string; communityId: string | number }) =>
  requestClient.get<EvalTimeCycle[] | null>(evalTimeCycleListPath, query)

// --- How results are given

export const evalButtonAssignPath = '/eval/button/assign'
export const evalIssueTreePath = '/eval/issues/assign/tree'
export const evalDegreeLevelListPath = '/eval/degree/level/list'

/**
 * An issue that is often found at a check item, or a category with such issues in `subNodes`. The top nodes are categories. The user
 * can choose issues, but no categories.
 */
export interface EvalIssueNode {
  issueId: string
  fullId?: string
  name: string
  fullName?: string
  leaf?: boolean
  subNodes?: EvalIssueNode[] | null
}

/** Issues that are often found at a check item. */
export interface EvalIssueGroup {
  assignDataCode: string
  issues: EvalIssueNode[]
}

/** Degree of severity, with the unit for the `degreeCount` of a result. */
export interface EvalDegreeLevel {
  label: string
  /** Sent as `degreeCode`. */
  value: number | string
  unit: string
}

export const listEvalButtons = (assignCode: string, config?: RequestConfig) =>
  requestClient.get<EvalResultButton[] | null>(evalButtonAssignPath, { assignCode }, config)
export const getEvalIssueTree = (assignCode: string, config?: RequestConfig) =>
  requestClient.get<EvalIssueGroup[] | null>(evalIssueTreePath, { assignCode }, config)
export const listEvalDegreeLevels = (config?: RequestConfig) =>
  requestClient.get<EvalDegreeLevel[] | null>(evalDegreeLevelListPath, undefined, config)

// --- Quote

/** The server spells it "caculate". */
export const evalFeeCalculatePath = '/eval/app/item/fee/caculate'

export interface EvalQuoteForm {
  /** In 10,000 m², as typed. */
  area: string
  elevatorCount: number
  fireControlRoom: number
  /** How much of the full price is charged, in percent: "85"; without a discount "100". */
  discountPercent: string
}

export interface EvalQuoteResult {
  items: { title: string; fee: number }[]
  originAmount: number
  /** Same value as in the request. */
  discountPercent: string
  amount: number
}

export const calculateEvalFee = (body: EvalQuoteForm) => requestClient.post<EvalQuoteResult>(evalFeeCalculatePath, body)

// --- Workers

export const evalAttendanceRecordPath = '/sec/eval/worker/attendance/record'
export const evalAttendancePath = '/sec/eval/attendance'

/** Time at which a worker began or ended a day of work. */
export interface EvalAttendanceRecord {
  /** 1 to begin the day, 2 to end it. */
  type: number
  time: string
}

interface EvalAttendance {
  projectCode: string
  /** Longitude and latitude, parted by a comma. */
  coordinate: string
  attendanceType: number
  /** The phone's model. */
  device: string
  photo: string
  remark: string
}

/** Returns the times at which the user has begun and ended work for a project. */
export const listEvalAttendance = (projectCode: string) =>
  requestClient.get<EvalAttendanceRecord[] | null>(evalAttendanceRecordPath, { projectCode })
export const saveEvalAttendance = (sign: EvalAttendance) => requestClient.post(evalAttendancePath, sign)
