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

/** The application as the auditor sees it on the page. */
export interface AuditedApplication {
  code: string
  /** Community of the page, or of the list request that returned the application. */
  communityId: number | ''
  applyYear: number
  /** Only for budgets. */
  approvalMethod?: number
  /** Only for spendings. */
  applyType?: number
  /** Reason of the application. */
  reason?: string
  amount: Amount
}

export type Money = Partial<
  Pick<BudgetAdjustmentApply & SpendingApply, 'budgetAmountChange' | 'applyType' | 'returnTotalAmount' | 'applyTotalAmount'>
>

/** Returns the amount of an application: the change of the budget, or the money that is spent or returned. */
export const amountAsked = ({ budgetAmountChange, applyType, returnTotalAmount, applyTotalAmount }: Money): Amount =>
  budgetAmountChange ?? (applyType === 2 ? returnTotalAmount : applyTotalAmount)

/** Present state of an application on the server. */
interface Standing {
  status?: number
  /** `true` while a decision is missing. A spending has two states, of which either may wait. */
  waits: boolean
  amount: Amount
  /** Remarks of all decisions with the result `status`. */
  remarks?: (string | undefined)[]
}

export const isDecidedAs = ({ status, remarks = [] }: Standing, answer: Pick<AuditAnswer, 'decision' | 'remark'>) =>
  status === answer.decision && remarks.some((remark) => (remark ?? '') === answer.remark)

/** States of a closed application: approved, rejected, withdrawn. */
const closed = [4, 5, 6]

/**
 * Returns a message if the application has changed since the auditor saw it: a colleague has decided it, or the applicant has
 * withdrawn it or changed the amount.
 */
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

/** Differences between the two kinds of applications. */
export interface AuditKind {
  /** App in which the user needs the function "audit". */
  app: 'budgetAudit' | 'outcomeAudit'
  /** Folder for the attachments. */
  folder: 'financialBudget' | 'financialSpending'
  /** Asks the auditor how the change was voted on: by the owners' committee, or in an owners' meeting. */
  hasMethod: boolean
  /** Tells whether the remark is marked as required. A rejection always needs a remark. */
  marksRemark: (decision: AuditDecision) => boolean
  send: (application: AuditedApplication, answer: AuditAnswer) => Promise<unknown>
  /** Loads the present state. Rejects if the server doesn't show the application. */
  look: (code: string) => Promise<Standing>
  /** Shows the reason of a failure once more, after the request client's toast. */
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
    // The request client also accepts a reply without a body, which has no code. Here such a reply isn't a success.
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
