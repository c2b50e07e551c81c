// Audits of a community's money: changes of its budget, and spendings from its public account.
import type { Amount } from '@/common/utils/amounts'
import { requestClient, type PageOfRows } from '@/common/utils/request'

/** A document as the finance services return it. */
export interface FinanceDoc {
  name?: string
  originName?: string
  url: string
}

/** Document that an auditor attaches to a decision. */
export interface AuditAttachment {
  name: string
  url: string
}

/** 4 approves, 5 rejects. */
export type AuditDecision = 4 | 5

export interface AuditQuery {
  pageNo: number
  pageSize: number
  communityId: number
  applyYear: number
  /** Text to find in names, applicants and reasons. Left out if empty. */
  search?: string
}

// --- Changes of a budget

export const amsBudgetAdjustmentApplyListPath = '/ams/budget/adjustment/apply/list'
export const amsBudgetAdjustmentApplyDetailPath = '/ams/budget/adjustment/apply/detail'
export const amsBudgetAdjustmentChangedItemsPath = '/ams/budget/adjustment/changed/items'
export const amsBudgetAdjustmentApplyApprovalPath = '/ams/budget/adjustment/apply/approval'

/** Application to change a budget. Some servers use other names for some fields, such as `beforeAmount` for `budgetAmountBefore`. */
export interface BudgetAdjustmentApply {
  code: string
  applyReason?: string
  /** Positive for an increase. */
  budgetAmountChange?: Amount
  budgetAmountBefore?: Amount
  beforeAmount?: Amount
  budgetAmountAfter?: Amount
  afterAmount?: Amount
  createUserName?: string
  createDate?: string
  /** 1 not submitted, 2 waits, 4 passed, 5 rejected, 6 withdrawn. */
  approvalStatus: number
  approvalStatusName?: string
  /** 1 by the owners' committee, 2 by the owners' meeting. */
  approvalMethod?: number
  approvalMethodName?: string
  /** Name of the auditor. */
  doneUserName?: string
  approvalTime?: string
  doneDate?: string
  approvalRemark?: string
  attachments?: FinanceDoc[] | null
}

export interface BudgetChangedItem {
  budgetName?: string
  name?: string
  title?: string
  /** 1 "调整", 2 "新增", 3 "删除". The server sends the number or the text. */
  changeType: number | string
  changeTypeName?: string
  /** Amount after the change. Some servers send it as `amount`; otherwise `amount` is the amount before the change. */
  currentAmount?: Amount
  amount?: Amount
  /** Budget items above the changed item. */
  parentPath?: string
  desc?: string
  description?: string
}

export interface BudgetAuditQuery extends AuditQuery {
  /** States of the applications to list, as in `approvalStatus`. */
  audits: number[]
  targetType: 1
}

export interface BudgetApproval {
  code: string
  approvalStatus: AuditDecision
  approvalMethod: number
  approvalRemark: string
  attachments: AuditAttachment[]
  communityId: number | ''
  applyYear: number
}

export const listBudgetAdjustmentApplies = (query: BudgetAuditQuery) =>
  requestClient.post<PageOfRows<BudgetAdjustmentApply> | null>(amsBudgetAdjustmentApplyListPath, query)
export const getBudgetAdjustmentDetail = (code: string) =>
  requestClient.get<BudgetAdjustmentApply | null>(amsBudgetAdjustmentApplyDetailPath, { code })
export const listBudgetAdjustmentChangedItems = (code: string) =>
  requestClient.get<BudgetChangedItem[] | null>(amsBudgetAdjustmentChangedItemsPath, { code })
export const approveBudgetAdjustment = (body: BudgetApproval) => requestClient.post(amsBudgetAdjustmentApplyApprovalPath, body)

// --- Spendings, and returns of unspent money

export const amsFinanceSpendingApprovePagePath = '/ams/finance/spending/approve/page'
export const amsFinanceSpendingApproveQueryPath = '/ams/finance/spending/approve/query'
export const amsFinanceSpendingHandleListPath = '/ams/finance/spending/handle/list'
export const amsFinanceSpendingApprovePath = '/ams/finance/spending/approve'
export const amsPublicTransactionDetailPath = '/ams/public/transaction/detail'

/** A line of the budget that money is taken from. */
export interface SpendingBudgetLine {
  name?: string
  applyAmount?: Amount
  /** Amount for which bank transactions are registered. */
  regAmount?: Amount
  returnedAmount?: Amount
  noRegAmount?: Amount
  /** Amount that a return gives back. In a `SpendingApply`, the amount is 0 unless a return waits for its audit. */
  returnAmount?: Amount
}

export interface SpendingApply {
  code: string
  /** 1 a spending, 2 a return of unspent money. The type decides which of the amounts and states count. */
  applyType: number
  applyReason?: string
  applyName?: string
  applyTime?: string
  applyYear?: number
  /** The account that pays. */
  accountName?: string
  communityId?: number
  applyTotalAmount?: Amount
  returnTotalAmount?: Amount
  regTotalAmount?: Amount
  returnedTotalAmount?: Amount
  noRegTotalAmount?: Amount
  /** Same codes as `approvalStatus` of a budget change. */
  spendingApplyStatus?: number
  spendingApplyStatusName?: string
  spendingReturnStatus?: number
  spendingReturnStatusName?: string
  relatedBudgetDetails?: SpendingBudgetLine[] | null
  applyDocs?: FinanceDoc[] | null
}

/** A bank transaction that was registered against a spending. */
export interface TransactionRegistration {
  code: string
  name?: string
  /** Part of the transaction that is registered for this spending. `amount` is the whole transaction. */
  currentRegTotal?: Amount
  amount?: Amount
  budgets?: { name?: string; regAmount?: Amount; currentReg?: Amount; applyAmount?: Amount }[] | null
}

/** Step in the history of a spending. */
export interface SpendingHandleRecord {
  /** Subject of the step: 1 the spending itself, 2 a return of unspent money, 3 a registration of bank transactions. */
  handleType: number
  handleTitle?: string
  handleStatus?: number
  handleStatusName?: string
  handleUserName?: string
  handleTime?: string
  handleRemark?: string
  handleDocs?: FinanceDoc[] | null
  handleAmount?: Amount
  relatedBudgetDetails?: SpendingBudgetLine[] | null
  transactionBudgetDetails?: TransactionRegistration[] | null
}

/** A transaction of the community's public account. */
export interface PublicTransaction {
  expenseSummary?: string
  transactionTypeName?: string
  /** 1 income, else an expense. */
  transactionType?: number
  amount?: Amount
  bankTransactionNo?: string
  accountName?: string
  counterParty?: string
  balanceAfter?: Amount
  transactionDate?: string
  createDate?: string
  paymentMethodName?: string
  totalIncomeTypeName?: string
  publicRemark?: string
  contractInfo?: FinanceDoc[] | null
  invoiceInfo?: FinanceDoc[] | null
  voucherInfo?: FinanceDoc[] | null
}

export interface SpendingAuditQuery extends AuditQuery {
  /** 1 waiting applications, 2 decided and withdrawn applications. */
  searchType: 1 | 2
}

export interface SpendingAudit {
  code: string
  auditRemark: string
  auditStatus: AuditDecision
  /** The `applyType` of the application. */
  handleType: number
  /** Left out when nothing is attached. */
  auditDocsDTO?: AuditAttachment[]
}

export const pageSpendingApprovals = (query: SpendingAuditQuery) =>
  requestClient.post<PageOfRows<SpendingApply> | null>(amsFinanceSpendingApprovePagePath, query)
export const getSpendingApproval = (code: string) => requestClient.get<SpendingApply | null>(amsFinanceSpendingApproveQueryPath, { code })
export const listSpendingHandleRecords = (code: string) =>
  requestClient.get<SpendingHandleRecord[] | null>(amsFinanceSpendingHandleListPath, { code })
export const auditSpendingApplication = (body: SpendingAudit) => requestClient.post(amsFinanceSpendingApprovePath, body)
export const getPublicTransactionDetail = (code: string) =>
  requestClient.get<PublicTransaction | null>(amsPublicTransactionDetailPath, { code })
