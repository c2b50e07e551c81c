// Costs of a service order: fees of the people who served, paid in points, and declarations of other costs.
import { requestClient, type PageOfRows } from '@/common/utils/request'

// --- Fees

const settleAmountOverviewPath = '/settle/server/amount/overview'
const settleAmountSettingPath = '/settle/server/amount/setting'
const settleSettingGetPath = '/settle/server/setting/get'
const settleWorkloadCalculatePath = '/settle/server/amount/workload/calculate'
const settleAmountPayingPath = '/settle/server/amount/paying'
const settleAmountPagePath = '/settle/server/amount/page'
const settleAmountRefundPath = '/settle/server/amount/refund'

/** Services for a project: those of one kind, or all. */
interface ProjectChannel {
  activityCode: string
  /** A kind of service; undefined: all. */
  channel?: number
}

/** Work of one person, and the fee for it. */
export interface ParttimeFeeItem {
  userCode: string
  name: string
  /** Points that were settled already. */
  settleAmount?: number | string | null
  servicePeriodText?: string | null
  servicePeriod?: string | null
  servicePeriodValue?: number | string | null
  unitPrice?: number | string | null
  shouldPay?: number | string | null
}

export interface ParttimeFeeOverview {
  totalAmount?: number | string | null
  totalPeriod?: number | string | null
  periodUnit?: string | null
  itemList?: ParttimeFeeItem[] | null
}

export const fetchParttimeFees = (query: ProjectChannel) => requestClient.get<ParttimeFeeOverview | null>(settleAmountOverviewPath, query)

/** A kind of cost. */
export interface AmountSettingOption {
  text: string
  value: number
}

/** Key of a list of cost kinds: "type" for fees, "expand.type" for other costs. */
export type AmountSettingKey = 'type' | 'expand.type'

export const getAmountSetting = (key: AmountSettingKey) => requestClient.get<AmountSettingOption[] | null>(settleAmountSettingPath, { key })

/** Measure of the work in a channel, and its unit, in words: "服务时长" and "小时". */
export interface SettleWording {
  settleModeLabel?: string | null
  settleModeMsg?: string | null
}

export const fetchSettleWording = (query: ProjectChannel) => requestClient.get<SettleWording | null>(settleSettingGetPath, query)

export interface FeeQuestion extends ProjectChannel {
  userCode: string
  totalAmount: string
  settledAmount: string
  totalWorkload: string
}

export interface FeeProposal {
  workload?: number | string | null
  amount?: number | string | null
}

/** Returns the fee that a person should still get. */
export const proposeFee = (body: FeeQuestion) => requestClient.post<FeeProposal | null>(settleWorkloadCalculatePath, body)

export interface FeePayment extends ProjectChannel {
  /** Codes of the people who are paid. Each of them gets the whole amount. */
  userCodes: string[]
  amountType: number
  amountTypeText: string
  serviceDate: string
  servicePeriod: string
  amount: string
  remark: string
}

export const payFee = (body: FeePayment) => requestClient.post(settleAmountPayingPath, body)

/** A fee that was paid to a person. */
export interface SettleAmountRecord {
  code: string
  amountTypeText: string
  amount: number | string
  servicePeriod: string
  createUserName: string
  doneUserName: string
  payTime: string
  /** 3: taken back. */
  status: number
  statusText: string
  refundUserName?: string
  refundTime?: string
  refundRemark?: string
}

/** Kinds of fees that a list can show, as the server numbers them. */
export const feeKinds = { all: 1, paid: 2, refunded: 3, refundable: 4 }

interface FeeRecordsQuery extends ProjectChannel {
  userCode: string
  type: number
  pageNo: number
  pageSize: number
}

export interface PageOfFees extends PageOfRows<SettleAmountRecord> {
  /** Name of the person, and the sum of the listed fees on all pages. */
  attach?: { userName?: string | null; amount?: number | string | null } | null
}

export const listFeeRecords = (query: FeeRecordsQuery) => requestClient.get<PageOfFees | null>(settleAmountPagePath, query)

export interface FeeRefund extends ProjectChannel {
  userCode: string
  amountCodes: string[]
  remark: string
}

export interface FeeRefunded {
  success: boolean
  totalAmount?: number | string
  /** Why it was declined. */
  msg?: string
}

export const refundFees = (body: FeeRefund) => requestClient.post<FeeRefunded | null>(settleAmountRefundPath, body)

// --- Other costs

const settleExpandPagePath = '/settle/server/expand/amount/page'
const settleExpandApplyPath = '/settle/server/expand/amount/apply'
const settleExpandCancelPath = '/settle/server/expand/amount/cancel'

export interface VoucherFile {
  name: string
  url: string
}

export interface ClaimedVoucher extends Partial<VoucherFile> {
  /** File ending, for names without an ending. */
  ext?: string | null
}

/** A declaration of costs in yuan. Costs that staff claim back are declared in the same way. */
export interface ExpandAmountApply {
  code: string
  activityCode: string
  amountType: number
  amountTitle: string
  amount: number | string
  happenDate: string
  desc: string
  remark?: string
  voucherFiles?: VoucherFile[] | null
  /** 1 waits; 5 was withdrawn. */
  checkStatus: number | string
  checkStatusText: string
  applyOpName: string
  applyDate: string
  /** The fields from here on are present only for costs that staff claim back. */
  reimburseCategory?: number | string | null
  reimburseCategoryName?: string | null
  amountDesc?: string | null
  voucherFileList?: ClaimedVoucher[] | null
  checkUserName?: string | null
  checkDate?: string | null
  checkRemark?: string | null
  checkDesc?: string | null
  createDate?: string | null
  /** Activity and community to which the costs belong; for the costs of a settlement project: the project and its step. */
  activityName?: string | null
  communityName?: string | null
  projectName?: string | null
  projectItemName?: string | null
}

export const listExpandApplies = (query: { activityCode: string; pageNo: number; pageSize: number }) =>
  requestClient.get<PageOfRows<ExpandAmountApply> | null>(settleExpandPagePath, query)

export interface NewExpandApply extends Pick<ExpandAmountApply, 'activityCode' | 'amountType' | 'happenDate' | 'amount' | 'desc'> {
  voucherFiles: VoucherFile[]
  /** Only for costs that staff claim back; null: the category is unknown. */
  reimburseCategory?: number | null
}

export const applyExpandAmount = (body: NewExpandApply) => requestClient.post(settleExpandApplyPath, body)

export const cancelExpandAmountApply = (body: { activityCode: string; code: string; remark: string }) =>
  requestClient.post(settleExpandCancelPath, body)
