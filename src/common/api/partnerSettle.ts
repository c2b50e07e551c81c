// Earnings of an organisation as a partner in projects. All amounts are yuan.
import type { Amount } from '@/common/utils/amounts'
import { requestClient, type PageOfRows } from '@/common/utils/request'

const partnerMonthProjectListPath = '/settle/partner/month/project/list'
const partnerProjectDetailPath = '/settle/partner/project/detail'
const settleUserOrderListPath = '/settle/project/settle/user/order/list'
const settleOrderPartnerDetailPath = '/settle/project/settle/order/partner/detail'
const settleOrderConfirmPath = '/settle/project/settle/order/detail/confirm'
const partnerCalculatePath = '/settle/project/result/partner/calculate'
const partnerResultLogPath = '/settle/project/settle/partner/result/log'
const projectPaymentPagePath = '/settle/project/paymentAmount/page'
const partnerOutAmountDetailPath = '/settle/project/partner/out/amount/detail'

// --- Projects of a month

export interface PartnerAmount {
  inAmount?: Amount
  outAmount?: Amount
  settleAmount?: Amount
  /** With its "%". */
  settlePercent?: string | null
  badAmount?: Amount
}

interface ProjectStates {
  contractStatus: number
  contractStatusText: string
  invoiceStatus: number
  invoiceStatusText: string
  paymentStatus: number
  paymentStatusText: string
}

export interface PartnerMonthProject extends ProjectStates {
  code: string
  projectName: string
  projectDate: string
  /** Time of the last calculation; empty: none yet. */
  resultUpdateDate?: string | null
  partnerAmount?: PartnerAmount | null
}

export interface PartnerMonth {
  totalSettleAmount?: Amount
  totalCount?: number | null
  list?: PartnerMonthProject[] | null
}

export const fetchPartnerMonth = (body: { search: string; month: string }) =>
  requestClient.post<PartnerMonth | null>(partnerMonthProjectListPath, body)

// --- Confirmation orders

export interface SettleConfirmOrder {
  code: string
  orderTitle: string
  /** 1: confirmed. */
  confirmStatus: number
  confirmStatusText: string
  settleStatus: number
  settleStatusText: string
  dueAmount: Amount
  fromPartnerName: string
  confirmUserName?: string | null
}

export interface SettleOrderYear {
  totalDueAmount?: Amount
  totalSettleAmount?: Amount
  list?: SettleConfirmOrder[] | null
}

export const fetchSettleOrders = (query: { search: string; year: number }) =>
  requestClient.get<SettleOrderYear | null>(settleUserOrderListPath, query)

/** Amount that one project adds to an order, or deducts from it. */
export interface SettleOrderProjectLine {
  projectCode: string
  projectName: string
  projectDate: string
  projectDueAmount?: Amount
  projectOutAmount?: Amount
  projectInAmount?: Amount
  /** Amount that the paying partner bears. */
  fromPartnerDueAmount?: Amount
  /** Settled so far. */
  settleAmount?: Amount
  settleAmountPercent?: Amount
  /** Total that will be settled once this order is paid, including `settleAmount`. Missing for deductions. */
  expectSettleAmount?: Amount
  expectSettlePercent?: Amount
  remainAmount?: Amount
  /** To be deducted. */
  badAmount?: Amount
}

export interface SettleOrderPartnerDetail {
  toPartnerName?: string | null
  fromPartnerName?: string | null
  totalProjectAmount?: Amount
  totalBadAmount?: Amount
  lastAmount?: Amount
  /** 1: confirmed. */
  confirmStatus: number
  list?: SettleOrderProjectLine[] | null
  badList?: SettleOrderProjectLine[] | null
}

export const fetchSettleOrder = (orderPartnerCode: string) =>
  requestClient.get<SettleOrderPartnerDetail | null>(settleOrderPartnerDetailPath, { orderPartnerCode, allData: false })

export const confirmSettleOrder = (orderPartnerCode: string) =>
  requestClient.post(settleOrderConfirmPath, { orderPartnerCode, confirmType: 2, remark: '' })

// --- One project

/** `resultNodeAmount` is the amount itself. If `nodePercent` is above 0, the amount is that percentage of `parentNodeAmount`. */
export interface NodeAmount {
  parentNodeAmount: Amount
  nodePercent?: number | null
  resultNodeAmount: Amount
}

/** Event of a project. */
export interface ProjectItemNode {
  projectItemCode: string
  projectItemName: string
  /** The guide price. */
  lastAmount?: Amount
  inAmount?: Amount
  startAmount?: Amount
  startAmountItems?: (NodeAmount & { title: string })[] | null
  outAmount?: Amount
  outAmountItem?: { resourceAmount?: Amount; serviceAmount?: Amount; tempAmount?: Amount } | null
}

export interface PartnerProjectAmount extends PartnerAmount {
  startAmount?: Amount
  /** Amount that this partner got from other partners; negative if it went to them. `startAmount` includes this amount. */
  transferAmount?: Amount
  transferAmountDesc?: string | null
  /** Money kept back for bonuses. `outAmount` includes it. */
  bonusReserveAmount?: Amount
  itemNodes?: ProjectItemNode[] | null
}

export interface SettleDocument {
  fileName: string
  fileUrl?: string | null
}

export interface PartnerProjectDetail extends ProjectStates {
  projectName?: string | null
  projectDate?: string | null
  resultUpdateDate?: string | null
  /** The guide price. */
  lastAmount?: Amount
  partnerAmount?: PartnerProjectAmount | null
  contractDocument?: SettleDocument[] | null
  invoiceDocument?: SettleDocument[] | null
}

export const fetchPartnerProject = (projectCode: string) =>
  requestClient.get<PartnerProjectDetail | null>(partnerProjectDetailPath, { projectCode })

export const recalculatePartnerProject = (projectCode: string) => requestClient.post(partnerCalculatePath, { projectCode })

export interface SettleLogEntry {
  createTime?: string | null
  settleDate?: string | null
  /** Total settled so far, including this entry. */
  currentSettleAmount?: Amount
  settleAmount?: Amount
}

/** Amounts of a project after a change. */
export interface PartnerSettleLog {
  createTime: string
  preAmount?: Amount
  outAmount?: Amount
  inAmount?: Amount
  badAmount?: Amount
  settleLogLst?: SettleLogEntry[] | null
}

export const listPartnerSettleLogs = (projectCode: string) =>
  requestClient.get<PartnerSettleLog[] | null>(partnerResultLogPath, { projectCode })

export interface ProjectPaymentRecord {
  paymentAmount: Amount
  /** 0: given back. */
  paymentStatus: number
  /** 1 for the project, 2 a deposit of the property company, else for signing up. */
  paymentType: number
  paymentTime: string
  remarks?: string | null
}

export const listProjectPayments = (projectCode: string) =>
  requestClient.post<PageOfRows<ProjectPaymentRecord> | null>(projectPaymentPagePath, {
    pageNo: 1,
    pageSize: 999,
    beginTime: '',
    endTime: '',
    projectCode,
  })

// --- What one event costs

interface CostLine {
  title: string
  resultNodeAmount: Amount
}

interface CostsOfPartner {
  partnerName: string
  details?: CostLine[] | null
}

interface CostItem<Detail> {
  nodeName: string
  content?: {
    totalNumText?: string | null
    unitAmountText?: string | null
    outAmount?: Amount
    details?: Detail[] | null
  } | null
}

/** Cost of a service. With `nodeSubType` 9, the details are grouped by partner. */
export type ServiceCost = CostItem<Partial<CostLine & CostsOfPartner>> & { nodeSubType: number }

export interface DirectCostEntry {
  resourceNode?: { outAmount?: Amount; subNodes?: CostItem<never>[] | null } | null
  serviceNode?: { outAmount?: Amount; subNodes?: ServiceCost[] | null } | null
}

export interface TempCostEntry {
  title: string
  details?: { partnerName: string; amount: NodeAmount }[] | null
  remark?: string | null
  images?: string[] | null
}

export interface PartnerOutAmountDetail {
  totalOutAmount?: Amount
  partnerTotalServiceResourceOutAmount?: Amount
  partnerTempOutAmount?: Amount
  /** Extra costs of all partners together. `partnerTempOutAmount` is this partner's part. */
  tempOutAmount?: Amount
  serviceResourceOutAmountDetails?: DirectCostEntry[] | null
  tempOutAmounts?: TempCostEntry[] | null
}

export const fetchPartnerCosts = (projectCode: string, projectItemCode: string) =>
  requestClient.post<PartnerOutAmountDetail | null>(partnerOutAmountDetailPath, { projectCode, projectItemNodes: [projectItemCode] })
