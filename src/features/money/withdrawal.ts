import type { ExpandAmountApply } from '@/common/api/settle'
import { openPopup } from '@/runtime'

/** Only what waits for its audit can be taken back. Some servers tell that as text. */
export const isWaiting = ({ checkStatus }: Pick<ExpandAmountApply, 'checkStatus'>): boolean => Number(checkStatus) === 1

export type WithdrawnCosts = Partial<
  Pick<ExpandAmountApply, 'activityCode' | 'code' | 'reimburseCategory' | 'reimburseCategoryName' | 'amountTitle' | 'amount'>
>

/** Asks why a declaration of costs is taken back, and does so. `maxlength`: the reason is counted up to this number. */
export const withdraw = (record: WithdrawnCosts, reload: () => Promise<unknown>, maxlength?: number) =>
  openPopup(() => import('./withdraw-dialog.vue'), { record, reload, maxlength }, undefined)
