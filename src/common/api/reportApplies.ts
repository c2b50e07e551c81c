// Teamwork: people who ask to read the work report of a project.
import { requestClient } from '@/common/utils/request'

export const teamworkTkProjectAuthNocheckCountPath = '/teamwork/tk/project/auth/nocheck/count'
export const teamworkTkProjectReportAuthListPath = '/teamwork/tk/project/report/auth/list'
export const teamworkTkProjectReportAuthModifyPath = '/teamwork/tk/project/report/auth/modify'

export interface ReportApply {
  code: string
  phone: string
  applyMsg?: string | null
}

/** `code` is the project's code; the requests below call it `projectCode`. */
export const countWaitingApplies = (query: { code: string }) =>
  requestClient.get<number | null>(teamworkTkProjectAuthNocheckCountPath, query)
export const listReportApplies = (query: { projectCode: string; status: number }) =>
  requestClient.get<ReportApply[] | null>(teamworkTkProjectReportAuthListPath, query)
export const auditReportApplies = (body: { projectCode: string; codeList: string[]; status: number }) =>
  requestClient.post(teamworkTkProjectReportAuthModifyPath, body)
