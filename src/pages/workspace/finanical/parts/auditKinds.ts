import {
  approveBudgetAdjustment,
  type AuditAttachment,
  type AuditDecision,
  auditSpendingApplication,
  type BudgetAdjustmentApply,
  getBudgetAdjustmentDetail,
  getSpendingApproval,
  listSpendingHandleRecords,
  type SpendingApply,
} from '@/common/api/finance'
import { type Amount, amountOf } from '@/common/utils/amounts'
import { cannotTell } from '@/mixins/saving/attempts'

/** What is decided about, as the page shows it. */
export interface AuditedApplication {
  code: string
  /** Of the page, or of the run that a card belongs to. */
  communityId: number | ''
  applyYear: number
  /** Of a budget. */
  approvalMethod?: number
  /** Of a spending. */
  applyType?: number
  /** What is decided about, as the auditor sees it. */
  reason?: string
  amount: Amount
}

export type Money = Partial<
  Pick<BudgetAdjustmentApply & SpendingApply, 'budgetAmountChange' | 'applyType' | 'returnTotalAmount' | 'applyTotalAmount'>
>

/** By how much a budget is changed, or what is spent or returned. */
export const amountAsked = ({ budgetAmountChange, applyType, returnTotalAmount, applyTotalAmount }: Money): Amount =>
  budgetAmountChange ?? (applyType === 2 ? returnTotalAmount : applyTotalAmount)

/** How an application stands on the server. */
export interface Standing {
  status?: number
  /** It does while either of two states says so. */
  waits: boolean
  amount: Amount
  /** Of those who have decided so. */
  remarks?: (string | undefined)[]
}

export const isDecidedAs = ({ status, remarks = [] }: Standing, answer: Pick<AuditAnswer, 'decision' | 'remark'>) =>
  status === answer.decision && remarks.some((remark) => (remark ?? '') === answer.remark)

/** Passed, refused or withdrawn. */
const closed = [4, 5, 6]

/** What the auditor has to see before anything is sent: others have decided, or the applicant has asked for another amount. */
export function changedSince(now: Standing, seen: Amount): string | undefined {
  if (!now.waits && closed.includes(now.status ?? 0)) return '该申请已处理'
  const [amount, before] = [amountOf(now.amount), amountOf(seen)]
  return now.waits && amount !== undefined && before !== undefined && amount !== before ? '申请金额已变更，请重新审核' : undefined
}

export interface AuditAnswer {
  decision: AuditDecision
  method: number
  remark: string
  attachments: AuditAttachment[]
}

/** What differs between the applications that are audited. */
export interface AuditKind {
  /** The app whose function "audit" is asked for. */
  app: 'budgetAudit' | 'outcomeAudit'
  /** Where attachments are stored. */
  folder: 'financialBudget' | 'financialSpending'
  /** Says by whom the change was voted for. */
  hasMethod: boolean
  /** Whether the remark is marked as required; a rejection needs one in any case. */
  marksRemark: (decision: AuditDecision) => boolean
  send: (application: AuditedApplication, answer: AuditAnswer) => Promise<unknown>
  /** Rejects where the server tells nothing of it. */
  look: (code: string) => Promise<Standing>
  /** A failure is told again after the request client's own words. */
  repeatsFailure: boolean
}

export const budgetAudit: AuditKind = {
  app: 'budgetAudit',
  folder: 'financialBudget',
  hasMethod: true,
  marksRemark: (decision) => decision === 5,
  async send({ code, communityId, applyYear }, { decision, method, remark, attachments }) {
    const reply = await approveBudgetAdjustment({
      code,
      approvalStatus: decision,
      approvalMethod: method,
      approvalRemark: remark,
      attachments,
      communityId,
      applyYear,
    })
    // An empty reply is no yes.
    if (reply.code !== '0000') throw { msg: reply.msg || '操作失败' }
  },
  async look(code) {
    const { data: change } = await getBudgetAdjustmentDetail(code)
    if (!change) throw cannotTell
    return {
      status: change.approvalStatus,
      waits: change.approvalStatus === 2,
      amount: amountAsked(change),
      remarks: [change.approvalRemark],
    }
  },
  repeatsFailure: false,
}

export const spendingAudit: AuditKind = {
  app: 'outcomeAudit',
  folder: 'financialSpending',
  hasMethod: false,
  marksRemark: () => true,
  send: ({ code, applyType }, { decision, remark, attachments }) =>
    auditSpendingApplication({
      code,
      auditRemark: remark,
      auditStatus: decision,
      handleType: applyType || 1,
      auditDocsDTO: attachments.length ? attachments : undefined,
    }),
  async look(code) {
    const { data: spending } = await getSpendingApproval(code)
    if (!spending) throw cannotTell
    const { applyType, spendingApplyStatus, spendingReturnStatus } = spending
    const waits = [spendingApplyStatus, spendingReturnStatus].includes(2)
    const status = applyType === 2 ? spendingReturnStatus : spendingApplyStatus
    const steps = closed.includes(status ?? 0) ? (await listSpendingHandleRecords(code)).data : []
    const decisions = (steps ?? []).filter(({ handleType, handleStatus }) => handleType === (applyType || 1) && handleStatus === status)
    return { status, waits, amount: amountAsked(spending), remarks: decisions.map(({ handleRemark }) => handleRemark) }
  },
  repeatsFailure: true,
}
