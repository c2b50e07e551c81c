import type { SpendingApply } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import { type StatusLook, statusLook, type StatusTable } from '@/features/money/statusLook'

/** Unspent money goes back; else it is to be spent. */
export const isReturn = ({ applyType }: Pick<SpendingApply, 'applyType'>) => applyType === 2

/** An application's type says which of its two states is meant. */
export const spendingStatus = (table: StatusTable, application: SpendingApply): StatusLook =>
  isReturn(application)
    ? statusLook(table, application.spendingReturnStatus, application.spendingReturnStatusName)
    : statusLook(table, application.spendingApplyStatus, application.spendingApplyStatusName)

/** What no bank transaction stands for yet; a return that waits may still be refused. */
export const unregistered = ({ noRegTotalAmount, returnTotalAmount }: Pick<SpendingApply, 'noRegTotalAmount' | 'returnTotalAmount'>) =>
  sumOfAmounts([noRegTotalAmount, returnTotalAmount])
