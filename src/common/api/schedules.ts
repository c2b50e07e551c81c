// Teamwork: schedules, single or repeated, and the cars that people take for them.
import { type PageOfRows, requestClient } from '@/common/utils/request'
import type { ContentLogRow, VisibilityReply, VisibilityScope } from './nodeContents'
import type { MemberRef } from './teamworkProjects'

// --- Schedules

export const teamworkTkUserOrgGroupListPath = '/teamwork/tk/user/org/group/list'
export const teamworkTkWorkScheduleListPath = '/teamwork/tk/work/schedule/list'
export const teamworkTkWorkScheduleDelPath = '/teamwork/tk/work/schedule/del'
export const teamworkTkWorkScheduleAddPath = '/teamwork/tk/work/schedule/add'
export const teamworkTkWorkScheduleDetailPath = '/teamwork/tk/work/schedule/detail'
export const teamworkTkWorkScheduleModifyPath = '/teamwork/tk/work/schedule/modify'
export const teamworkTkWorkScheduleContentGetPath = '/teamwork/tk/work/schedule/content/get'
export const teamworkTkScheduleTypeListPath = '/teamwork/tk/schedule/type/list'
export const teamworkTkScheduleNodeRelatePath = '/teamwork/tk/schedule/node/relate'
export const teamworkTkContentScheduleRelateAddPath = '/teamwork/tk/content/schedule/relate/add'
export const teamworkTkScheduleVisibilityGetPath = '/teamwork/tk/schedule/visibility/get'

/**
 * Schedules that a list shows: 1 all that the user may see, 2 those in which the user takes part, 3 those that can be tied to a work
 * log.
 */
export type ScheduleScope = 1 | 2 | 3

export interface ScheduleQuery {
  groupCodeList: string[]
  /** First second of the first day, and last second of the last day: "2026-03-08 23:59:59". */
  startDate: string
  endDate: string
  scope: ScheduleScope
  searchKey: string
}

export interface ScheduleDay {
  /** "YYYY-MM-DD". */
  day: string
  workScheduleList?: ScheduleEntry[] | null
}

/** A schedule on one day. */
export interface ScheduleEntry {
  code: string
  title: string
  projectTitle?: string | null
  typeText: string
  /** 1: it takes the whole day. */
  allDayFlag: number
  startDateText: string
  endDateText: string
  endDateValue: string
  /** A work log belongs to the schedule. */
  relateContentFlag: boolean
  /** 2: a traffic violation is registered for a car that was taken for this schedule. */
  illegallyStatus: number
  visibilityFlag: boolean
  memberNameList?: string[] | null
  place?: string | null
  deleteFlag: boolean
  useCarBtnFlag: boolean
  returnCarBtnFlag: boolean
  /** The schedule belongs to a series. */
  batchFlag: boolean
  usePlateCode?: string | null
  useKilometers?: number | null
}

export interface ScheduleType {
  value: number
  desc: string
}

/** How a schedule repeats. `repeatType`: 1 daily, 2 weekly, 3 monthly, 4 yearly, 5 on workdays. */
export interface RepeatRule {
  repeatType: number
  /** Repeats every so many days, weeks, months or years: 2 in a weekly rule means every second week. */
  repeatFrequency: number
  /** Days of the week (1 is Monday), or days of the month. */
  repeatValueList: number[]
  /** End of the series, such as "2026-12-31 23:00:00". Empty: the series has no end. */
  endRepeatDate: string
}

export interface CarUseRequest {
  plateCode: string
  /** 1 a car of the company, 2 one's own. */
  carType: number
  useImage: string[]
  useKilometers?: string
}

/** 1 only this schedule, 2 also the later schedules of the series, 3 the whole series. */
export type SeriesPart = 1 | 2 | 3

export interface WorkSchedule {
  /** Code of the schedule that is changed; missing for a new schedule. */
  code?: string
  title: string
  place: string
  memberList: MemberRef[]
  /** "2026-12-31 08:30:00", with seconds. */
  startDate: string
  endDate: string
  desc: string
  type: number
  carUseRequest?: CarUseRequest
  repeatRequest?: RepeatRule
  visibilityRequest: VisibilityScope<string>
  /** Code of the work log for which the schedule is made. */
  nodeContentCode?: string
  modifyType?: SeriesPart
}

export interface CarUseOfSchedule {
  dayTime: string
  userName: string
  plateCode: string
  carType: number
  /** 1 not returned, 2 returned. */
  status: number
  statusText: string
  useKilometers?: number | null
  useDate: string
  returnDate?: string | null
  useHour?: number | null
  useImageList?: string[] | null
  useThumbImageList?: string[] | null
  returnImageList?: string[] | null
  returnThumbImageList?: string[] | null
  /** 2: a violation is registered. */
  illegallyStatus: number
  illegallyDate?: string | null
}

export interface WorkScheduleDetail {
  title: string
  place: string
  desc?: string | null
  type: number
  typeText: string
  memberList?: { code: string; userPhone: string; userName: string }[] | null
  /** "2026-12-31 08:30", without seconds. */
  startDate: string
  endDate: string
  carUseRequest?: CarUseRequest | null
  visibility?: VisibilityReply | null
  batchFlag?: boolean
  modifyVisibilityFlag?: boolean
  projectTitle?: string | null
  nodePath?: string | null
  projectList?:
    { code: string; title: string; processList: { code: string; title: string; nodeList: { code: string; title: string }[] }[] }[] | null
  useCarDetail?: { count: number; totalHour: number; itemList?: CarUseOfSchedule[] | null } | null
  contentList?: ContentLogRow[] | null
  useCarBtnFlag?: boolean
  returnCarBtnFlag?: boolean
  /** Plate and mileage of the car that the user hasn't returned yet. */
  usePlateCode?: string | null
  useKilometer?: number | null
}

export const listWorkSchedules = (body: ScheduleQuery) => requestClient.post<ScheduleDay[] | null>(teamworkTkWorkScheduleListPath, body)
export const deleteWorkSchedule = (body: { code: string; delType: SeriesPart }) => requestClient.post(teamworkTkWorkScheduleDelPath, body)
/** Returns the code of the new schedule; for a new series, the code of its first schedule. */
export const addWorkSchedule = (body: WorkSchedule) => requestClient.post<string>(teamworkTkWorkScheduleAddPath, body)
export const modifyWorkSchedule = (body: WorkSchedule) => requestClient.post(teamworkTkWorkScheduleModifyPath, body)
export const fetchWorkScheduleDetail = (query: { code: string }) =>
  requestClient.get<WorkScheduleDetail>(teamworkTkWorkScheduleDetailPath, query)
export const listScheduleTypes = () => requestClient.get<ScheduleType[] | null>(teamworkTkScheduleTypeListPath)
export const fetchScheduleVisibility = (query: { code: string }) =>
  requestClient.get<VisibilityReply | null>(teamworkTkScheduleVisibilityGetPath, query)
export const relateSchedulesToLog = (body: { code: string; scheduleCodeList: string[] }) =>
  requestClient.post(teamworkTkContentScheduleRelateAddPath, body)
export const relateScheduleToNode = (body: { scheduleCode: string; nodeCodeList: string[] }) =>
  requestClient.post(teamworkTkScheduleNodeRelatePath, body)

// --- Cars

export const teamworkTkCarListPath = '/teamwork/tk/car/list'
export const teamworkTkScheduleCarIllegallyListPath = '/teamwork/tk/schedule/car/illegally/list'
export const teamworkTkScheduleCarListPath = '/teamwork/tk/schedule/car/list'
export const teamworkTkScheduleCarIllegallyDealPath = '/teamwork/tk/schedule/car/illegally/deal'
export const teamworkTkScheduleCarUsePath = '/teamwork/tk/schedule/car/use'
export const teamworkTkScheduleCarReturnPath = '/teamwork/tk/schedule/car/return'
export const teamworkTkCarUseStatisticsPath = '/teamwork/tk/car/use/statistics'
export const teamworkTkCarUsePagePath = '/teamwork/tk/car/use/page'
export const teamworkTkProjectCarOverviewPath = '/teamwork/tk/project/car/overview'
export const teamworkTkProjectCarStatisticsPath = '/teamwork/tk/project/car/statistics'

export interface CompanyCar {
  plateCode: string
  /** The car is free. Otherwise `userName` is using the car. */
  useFlag: boolean
  userName?: string | null
}

export interface CarUse {
  scheduleCode: string
  plateCode: string
  carType: number
  useKilometers?: number
  imageList: string[]
}

export type ReturnedCar = Pick<CarUse, 'scheduleCode' | 'useKilometers' | 'imageList'>

/** A car that was taken for a schedule. */
export interface ScheduleCarUse {
  code: string
  plateCode: string
  userName: string
  useDate: string
}

export interface ScheduleViolation extends ScheduleCarUse {
  returnDate?: string | null
  illegallyContent?: { date?: string; images?: string[] | null; imageList?: string[] | null } | null
}

export interface ViolationDeal {
  /** Code of the car use; to cancel a violation, code of the violation. */
  code: string
  scheduleCode: string
  /** 2 registers it, 1 cancels it. */
  status: 1 | 2
  imageList: string[]
  /** Time of the violation, such as "2026-12-31 08:30". Only sent with status 2. */
  illegallyDate?: string
}

interface DaysOfUse {
  startDate: string
  endDate: string
}

export interface CarUseStatRow {
  name: string
  useHour: number
  kilometerCount: number
  illegallyCount: number
  /** Code of the person, in statistics by person. */
  useCode?: string
  /** Plate of the car, in statistics by car. */
  plateCode?: string
}

export interface ProjectCarStatRow {
  projectCode: string
  projectTitle: string
  useHour: number
  useKilometers: number
  returnFlag: boolean
  name?: string
}

export interface CarUsePageQuery extends DaysOfUse {
  pageNo: number
  pageSize: number
  userCode?: string
  plateCode?: string
  projectCode?: string
}

/** Use of a car, in the list of a person, a car or a project. */
export interface CarUseRecord extends Omit<CarUseOfSchedule, 'status' | 'statusText' | 'carType'> {
  scheduleCode: string
  scheduleTitle: string
  projectTitle?: string | null
  typeText: string
  returnFlag: boolean
}

export interface ProjectCarOverview {
  projectCode: string
  projectTitle: string
  useCarCount: number
  useHour: number
  useKilometers: number
}

export const listTeamworkCars = () => requestClient.post<CompanyCar[] | null>(teamworkTkCarListPath, { plateCode: '' })
export const useCar = (body: CarUse) => requestClient.post(teamworkTkScheduleCarUsePath, body)
export const returnCar = (body: ReturnedCar) => requestClient.post(teamworkTkScheduleCarReturnPath, body)
export const listScheduleCarUses = (query: { scheduleCode: string }) =>
  requestClient.get<ScheduleCarUse[] | null>(teamworkTkScheduleCarListPath, { ...query, type: 1 })
export const listScheduleViolations = (query: { scheduleCode: string }) =>
  requestClient.get<ScheduleViolation[] | null>(teamworkTkScheduleCarIllegallyListPath, query)
export const dealIllegalCarUse = (body: ViolationDeal) => requestClient.post(teamworkTkScheduleCarIllegallyDealPath, body)
/** `type`: 1 by person, 2 by car. */
export const listCarUseStatistics = (body: DaysOfUse & { type: 1 | 2 }) =>
  requestClient.post<CarUseStatRow[] | null>(teamworkTkCarUseStatisticsPath, body)
export const listProjectCarStatistics = (body: { title: string; pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<ProjectCarStatRow>>(teamworkTkProjectCarStatisticsPath, body)
export const listCarUses = (body: CarUsePageQuery) => requestClient.post<PageOfRows<CarUseRecord>>(teamworkTkCarUsePagePath, body)
export const getProjectCarOverview = (body: DaysOfUse & { projectCode: string }) =>
  requestClient.post<ProjectCarOverview | null>(teamworkTkProjectCarOverviewPath, body)
