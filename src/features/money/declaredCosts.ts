import type { ExpandAmountApply, NewExpandApply } from '@/common/api/settle'
import { amountOf } from '@/common/utils/amounts'
import { agrees } from '@/mixins/saving/useLookUp'

export const isWithdrawn = ({ checkStatus }: Pick<ExpandAmountApply, 'checkStatus'>): boolean => Number(checkStatus) === 5

type Declared = Pick<ExpandAmountApply, 'checkStatus' | 'amount' | 'voucherFileList' | 'voucherFiles'>

const addressesOf = (vouchers: { url?: string }[]) => vouchers.map(({ url }) => url).join()

/**
 * Returns whether a declaration on the server is the one that was sent. The addresses of the vouchers tell equal declarations apart:
 * each upload gets a new address. If a list doesn't name the vouchers, only the other fields are compared.
 */
export function isDeclared(apply: Declared, { amount, voucherFiles, ...costs }: NewExpandApply): boolean {
  if (isWithdrawn(apply)) return false
  const vouchers = apply.voucherFileList ?? apply.voucherFiles
  const hasSameVouchers = !vouchers || addressesOf(vouchers) === addressesOf(voucherFiles)
  return agrees(apply, costs) && amountOf(apply.amount) === amountOf(amount) && hasSameVouchers
}
