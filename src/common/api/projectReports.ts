// Teamwork: the work report of a project, as residents read it, and its daily reports.
import { type PageOfRows, requestClient } from '@/common/utils/request'
import type { MemberRef, ProjectRole } from './teamworkProjects'

// --- What the report shows

export const teamworkTkProjectReportConfigPath = '/teamwork/tk/project/report/config'
export const teamworkTkProjectReportConfigSetPath = '/teamwork/tk/project/report/config/set'
export const teamworkTkProjectMemberListPath = '/teamwork/tk/project/member/list'
export const teamworkTkProjectSubjectRelatePath = '/teamwork/tk/project/subject/relate'

/** Switch that shows or hides a section of the report, or a part of the section. */
export interface ReportSwitch {
  type: number
  status: boolean
}

/** Settings in a response. In requests (`ReportConfigChange`), the names of the two nested lists are swapped. */
export interface ProjectReportConfig {
  showFlag?: boolean | null
  /** Phone numbers, joined by ",". */
  showTargetPhone?: string | null
  switchList?: (ReportSwitch & { switchList?: { targetCode: string; childSwitchList?: ReportSwitch[] | null }[] | null })[] | null
}

export interface ReportConfigChange {
  projectCode: string
  showFlag: boolean
  showTargetPhone: string
  switchList: (ReportSwitch & { childSwitchList?: { targetCode: string; switchList: ReportSwitch[] }[] })[]
}

/** An owners' meeting of the project. */
export interface ReportedMeeting {
  subjectCode: string
  subjectTitle: string
  startDate: string
  endDate: string
  status: number
  statusText: string
}

export interface ReportedMember extends MemberRef {
  code: string
  image?: string | null
  tagList?: Pick<ProjectRole, 'name'>[] | null
}

export const getReportConfig = (query: { projectCode: string }) =>
  requestClient.get<ProjectReportConfig | null>(teamworkTkProjectReportConfigPath, query)
export const setReportConfig = (body: ReportConfigChange) => requestClient.post(teamworkTkProjectReportConfigSetPath, body)
export const listReportedMeetings = (query: { projectCode: string }) =>
  requestClient.get<ReportedMeeting[] | null>(teamworkTkProjectSubjectRelatePath, query)
export const listReportedMembers = (query: { projectCode: string }) =>
  requestClient.get<ReportedMember[] | null>(teamworkTkProjectMemberListPath, query)

// --- Daily reports

export const teamworkTkProjectDailyReportViewPath = '/teamwork/tk/project/daily/report/view'
export const teamworkTkProjectDailyReportPagePath = '/teamwork/tk/project/daily/report/page'
export const teamworkTkProjectDailyReportDetailPath = '/teamwork/tk/project/daily/report/detail'
export const teamworkTkProjectDailyReportAddPath = '/teamwork/tk/project/daily/report/add'
export const teamworkTkProjectDailyReportModifyPath = '/teamwork/tk/project/daily/report/modify'
export const teamworkTkProjectTodayReportPath = '/teamwork/tk/project/today/report'

/** 1 rise, -1 fall, 0 none. */
export type Direction = 1 | -1 | 0

/** A day in the calendar of daily reports, with the code of its report. */
export interface ReportDayMark {
  monthDay: number
  hasReportFlag: boolean
  code: string
}

export interface DailyReportRow {
  code: string
  /** "03月07日", or "今天". */
  date: string
  weekDay: string
  status: number
  statusText?: string | null
  summarize: string
  /** Turnout in percent, by votes and by area, each with its change since the day before (in votes or m²). */
  votePercent?: string | null
  voteIncrease?: number | null
  voteIncreaseType?: Direction | null
  buildAreaPercent?: string | null
  buildAreaIncrease?: string | null
  buildAreaIncreaseType?: Direction | null
  publishDate?: string | null
}

/** Turnout of a day. `DailyReportRow` has other names for the fields of the area, such as `buildAreaPercent`. */
export interface DailyFigures {
  votePercent?: string | null
  voteIncrease?: number | null
  voteIncreaseType?: Direction | null
  areaPercent?: string | null
  areaIncrease?: string | null
  areaIncreaseType?: Direction | null
}

export interface DailyReport {
  /** Missing if today has no report yet. */
  code?: string | null
  summarize?: string | null
  /** 1 at once, 2 at a set time of the day. */
  publishType?: number | null
  publishSchedule?: string | null
  status?: number | null
  reportList?: DailyFigures[] | null
}

export interface DailyReportText {
  summarize: string
  publishType: number
  /** Time of the publication, "YYYY-MM-DD HH:mm:ss". Empty unless `publishType` is 2. */
  publishScheduled: string
}

export const listReportDays = (query: { projectCode: string; month: string }) =>
  requestClient.get<ReportDayMark[] | null>(teamworkTkProjectDailyReportViewPath, query)
export const listDailyReports = (body: { projectCode: string; search: string; pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<DailyReportRow> | null>(teamworkTkProjectDailyReportPagePath, body)
export const getDailyReport = (query: { code: string }) => requestClient.get<DailyReport>(teamworkTkProjectDailyReportDetailPath, query)
export const getTodayReport = (query: { projectCode: string }) => requestClient.get<DailyReport>(teamworkTkProjectTodayReportPath, query)
export const addDailyReport = (body: DailyReportText & { projectCode: string }) =>
  requestClient.post(teamworkTkProjectDailyReportAddPath, body)
export const modifyDailyReport = (body: DailyReportText & { code: string }) =>
  requestClient.post(teamworkTkProjectDailyReportModifyPath, body)
