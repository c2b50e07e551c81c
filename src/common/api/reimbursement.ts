// Costs that service staff claim back. A claim is a declaration of costs: `settle.ts` has its type, and the requests that send and
// withdraw it.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { ExpandAmountApply } from './settle'

export const reimburseCategoryQueryPath = '/settle/server/expand/reimburse/category/query'
const reimburseProjectQueryPath = '/settle/server/expand/reimburse/project/query'
const expandProjectItemListPath = '/settle/server/expand/project/item/list'
export const expandAmountApplyPagePath = '/settle/server/expand/amount/apply/page'
export const expandAmountApplyQueryPath = '/settle/server/expand/amount/apply/query'

/** Kind of project for which costs are claimed. */
export interface ReimburseCategory {
  /** 1000 owners' meetings, 1001 surveys, 1002 assessments. Costs of any other kind belong to a step of a settlement project. */
  value?: number | string | null
  label?: string
  desc?: string
}

export const listReimburseCategories = () => requestClient.get<ReimburseCategory[] | null>(reimburseCategoryQueryPath)

/** An activity or a settlement project. Its state comes in words or as a code, under one of several names. */
export interface ReimburseProject {
  projectCode: string
  projectName?: string
  startTime?: string | null
  endTime?: string | null
  communityName?: string | null
  orgName?: string | null
  statusText?: string | null
  statusMsg?: string | null
  statusName?: string | null
  projectStatusText?: string | null
  projectStatusName?: string | null
  statusLabel?: string | null
  status?: number | string | null
  projectStatus?: number | string | null
  workState?: number | string | null
}

export interface ReimburseProjectsQuery {
  pageNo: number
  pageSize: number
  category: number | null
  search: string
  communityId: number | null
  status: number | null
}

/** Returns a list without a total: a short page is the last one. */
export const queryReimburseProjects = (body: ReimburseProjectsQuery) =>
  requestClient.post<ReimburseProject[] | null>(reimburseProjectQueryPath, body)

/** A step of a settlement project. */
export interface ProjectItemNode {
  projectItemNodeCode: string
  projectItemNodeName?: string
  basicConfig?: {
    /** The step belongs to an activity. */
    relateActivity?: boolean
    activityName?: string
    activityCode?: string
    activityType?: number | string
  } | null
}

export const listExpandProjectItems = (projectCode: string) =>
  requestClient.get<ProjectItemNode[] | null>(expandProjectItemListPath, { projectCode })

export interface ClaimsQuery {
  pageNo: number
  pageSize: number
  checkStatus: number[]
  search: string
  beginDate: string
  endDate: string
}

/** Returns the user's own claims. A passed claim has `checkStatus` 3 here, but 2 in the list of an order's declarations. */
export const listExpenseClaims = (body: ClaimsQuery) =>
  requestClient.post<PageOfRows<ExpandAmountApply> | null>(expandAmountApplyPagePath, body)

export const getExpenseClaim = (applyCode: string) => requestClient.get<ExpandAmountApply | null>(expandAmountApplyQueryPath, { applyCode })
