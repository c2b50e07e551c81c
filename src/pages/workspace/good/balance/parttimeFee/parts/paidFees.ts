import type { FeePayment, FeeRefund, ParttimeFeeItem, SettleAmountRecord } from '@/common/api/settle'
import { sumOfAmounts } from '@/common/utils/amounts'
import { alike } from '@/common/utils/copy'

/** Points that a person has received for a service. */
export type Settled = Pick<ParttimeFeeItem, 'userCode' | 'settleAmount'>

export const feeOf = <Fee extends Settled>(userCode: string, fees: Fee[]) => fees.find((fee) => alike(fee.userCode, userCode))
const settledTo = (userCode: string, fees: Settled[]) => sumOfAmounts([feeOf(userCode, fees)?.settleAmount])

/**
 * Tells whether a payment was made, by comparing the points that its people had before and have now. Returns undefined if the points
 * can't tell: a colleague may have paid, too, or the server lists none of these people, because they have no recorded work.
 */
export function wasPaid(
  { userCodes, amount }: Pick<FeePayment, 'userCodes' | 'amount'>,
  before: Settled[],
  now: Settled[],
): boolean | undefined {
  if (!userCodes.some((userCode) => feeOf(userCode, now))) return undefined
  const gained = userCodes.map((userCode) => sumOfAmounts([settledTo(userCode, now), -settledTo(userCode, before)]))
  if (gained.every((points) => points === sumOfAmounts([amount]))) return true
  return gained.some((points) => points !== 0) ? undefined : false
}

/** Returns the fees of a refund if it was made: all of them are refunded, with the reason of this refund. */
export function takenBack(
  { amountCodes, remark }: Pick<FeeRefund, 'amountCodes' | 'remark'>,
  refunded: SettleAmountRecord[],
): SettleAmountRecord[] | undefined {
  const fees = refunded.filter(({ code, refundRemark }) => amountCodes.includes(code) && (refundRemark ?? '') === remark)
  return fees.length === amountCodes.length ? fees : undefined
}
