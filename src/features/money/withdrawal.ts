import type { ExpandAmountApply } from '@/common/api/settle'
import { openPopup } from '@/runtime'

/** Returns whether a declaration is waiting for its audit: only then can it be withdrawn. Some servers send the status as text. */
export const isWaiting = ({ checkStatus }: Pick<ExpandAmountApply, 'checkStatus'>): boolean => Number(checkStatus) === 1

export type WithdrawnCosts = Partial<
  Pick<ExpandAmountApply, 'activityCode' | 'code' | 'reimburseCategory' | 'reimburseCategoryName' | 'amountTitle' | 'amount'>
>

/** Asks the user for a reason, and withdraws a declaration of costs. `maxlength`: highest number of characters in the reason. */
export const withdraw = (record: WithdrawnCosts, reload: () => Promise<unknown>, maxlength?: number) =>
  openPopup(() => import('./withdraw-dialog.vue'), { record, reload, maxlength }, undefined)
