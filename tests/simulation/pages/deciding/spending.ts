/*
 * Simulates the approval of a spending through the shared `audits` helper, on the field
 * `spendingApplyStatus`.
 */
import { spendings } from '../../../../backend/records/money/spendings'
import { spendingAudit } from '@/pages/workspace/finanical/parts/auditKinds'
import { audits } from '../audits'

/**
 * Both conditions matter: the spending must be of `applyType` 1 and still open.
 */
const spending = spendings.find(({ applyType, spendingApplyStatus }) => applyType === 1 && spendingApplyStatus === 2)!

export default audits(spendingAudit, /spending\/approve$/, spending, 'spendingApplyStatus')
