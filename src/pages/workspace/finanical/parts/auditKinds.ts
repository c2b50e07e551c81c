import { approveBudgetAdjustment, type AuditAttachment, type AuditDecision, auditSpendingApplication } from '@/common/api/finance'
import type { ReplyEnvelope } from '@/common/utils/request'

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
  send: (application: AuditedApplication, answer: AuditAnswer) => Promise<ReplyEnvelope>
  /** A failure is told again after the request client's own words. */
  repeatsFailure: boolean
}

export const budgetAudit: AuditKind = {
  app: 'budgetAudit',
  folder: 'financialBudget',
  hasMethod: true,
  marksRemark: (decision) => decision === 5,
  send: ({ code, communityId, applyYear }, { decision, method, remark, attachments }) =>
    approveBudgetAdjustment({ code, approvalStatus: decision, approvalMethod: method, approvalRemark: remark, attachments, communityId, applyYear }),
  repeatsFailure: false,
}

export const spendingAudit: AuditKind = {
  app: 'outcomeAudit',
  folder: 'financialSpending',
  hasMethod: false,
  marksRemark: () => true,
  send: ({ code, applyType }, { decision, remark, attachments }) =>
    auditSpendingApplication({ code, auditRemark: remark, auditStatus: decision, handleType: applyType || 1, ...(attachments.length && { auditDocsDTO: attachments }) }),
  repeatsFailure: true,
}
