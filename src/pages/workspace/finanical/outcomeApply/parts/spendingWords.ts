import type { SpendingApply } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import { type StatusLook, statusLook, type StatusTable } from '@/features/money/statusLook'

/** Tells whether an application returns unspent money. Other applications are for a spending. */
export const isReturn = ({ applyType }: Pick<SpendingApply, 'applyType'>) => applyType === 2

/** Returns the state of an application. Its type decides which of the two state fields counts. */
export const spendingStatus = (table: StatusTable, application: SpendingApply): StatusLook =>
  isReturn(application)
    ? statusLook(table, application.spendingReturnStatus, application.spendingReturnStatusName)
    : statusLook(table, application.spendingApplyStatus, application.spendingApplyStatusName)

/**
 * Returns the amount for which no bank transaction is registered yet. Until a return is approved, the money to be returned is part of
 * this amount.
 */
export const unregistered = ({ noRegTotalAmount, returnTotalAmount }: Pick<SpendingApply, 'noRegTotalAmount' | 'returnTotalAmount'>) =>
  sumOfAmounts([noRegTotalAmount, returnTotalAmount])
