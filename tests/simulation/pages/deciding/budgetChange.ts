/*
 * Simulates the approval of a budget change that is still in status 2, leaving the steps to the
 * shared `audits` helper.
 */
import { budgetChanges } from '../../../../backend/records/money/budgetChanges'
import { budgetAudit } from '@/pages/workspace/finanical/parts/auditKinds'
import { audits } from '../audits'

export default audits(
  budgetAudit,
  /apply\/approval$/,
  budgetChanges.find(({ status }) => status === 2)!,
  'status',
)
