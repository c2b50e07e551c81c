import { type FeePayment, fetchParttimeFees, type ParttimeFeeItem, payFee, proposeFee } from '@/common/api/settle'
import { amountOf } from '@/common/utils/amounts'
import { same } from '@/common/utils/copy'
import { accountHasChanged, outcomeOf } from '@/common/utils/requestFailures'
import { cannotTell, createAttempts } from '@/mixins/saving/attempts'
import { lookOfCall } from '@/runtime'
import { doubtsAbout, endDoubt, noteDoubt } from './doubtfulPayments'
import { feeAnswers, noteFeeChange } from './feeChanges'
import { feeOf, wasPaid } from './paidFees'

interface Due {
  activityCode: string
  channel?: number
  /** Person for whom the points are proposed. Empty for a payment to several people, whose points are typed. */
  userCode?: string
  /** Figures from the page below. They are used only if the present figures can't be loaded. */
  known: Partial<Record<'sPay' | 'sAmount' | 'time', string>>
  /** Tells whether the form still holds the proposed points. */
  isAsProposed?: () => boolean
}

const proposed = (value?: number | string | null) => (amountOf(value) ? String(value) : '')

/** Loads the points that are still due after all payments so far, also by colleagues. `propose` puts the proposal into the form. */
export function useDueFees(
  { activityCode, channel, userCode, known, isAsProposed }: Due,
  propose: (fee: { time: string; amount: string }) => void,
) {
  const fetchFees = async () => (await fetchParttimeFees({ activityCode, channel })).data?.itemList ?? []
  let fees: ParttimeFeeItem[] | undefined
  const attempts = createAttempts<FeePayment>()
  /**
   * Tells whether payments of this form are pending. As long as they are, `fees` isn't loaded again: `findPaid` compares the present
   * points with those from before the first of these payments.
   */
  const isPending = () => attempts.pending().length > 0
  /** Number of the latest refresh. An earlier refresh that ends later changes neither `fees` nor the form. */
  let latest = 0

  function question() {
    if (!fees) return { totalAmount: known.sPay || '0', settledAmount: known.sAmount || '0', totalWorkload: known.time || '0' }
    const { shouldPay, settleAmount, servicePeriodValue } = feeOf(userCode!, fees) ?? {}
    return { totalAmount: String(shouldPay || 0), settledAmount: String(settleAmount || 0), totalWorkload: String(servicePeriodValue || 0) }
  }

  async function refresh(): Promise<void> {
    if (isPending()) return
    const own = ++latest
    const isLatest = () => own === latest
    const look = lookOfCall()
    await (look?.during(feeAnswers) ?? feeAnswers())
    const loaded = await fetchFees().catch(() => fees)
    if (!isLatest() || isPending()) return
    fees = loaded
    if (!userCode) return
    const failure = look?.failure
    const reply = await proposeFee({ userCode, activityCode, channel, ...question() }).catch(() => undefined)
    // Typed points need no proposal, so a failed proposal doesn't stop the payment.
    if (look && !isAsProposed?.()) look.failure = failure
    if (reply && isLatest()) propose({ time: proposed(reply.data?.workload), amount: proposed(reply.data?.amount) })
  }

  return {
    refresh,
    attempts,
    async pay(fee: FeePayment) {
      const wasNotMade = noteDoubt({ fee, before: fees })
      try {
        return await noteFeeChange(payFee(fee))
      } catch (failure) {
        if (outcomeOf(failure) !== 'unknown' && failure !== accountHasChanged) wasNotMade()
        throw failure
      }
    },
    /** Returns `fee` if this payment was made, although its response got lost. */
    async findPaid(fee: FeePayment) {
      const isPaid = fees && wasPaid(fee, fees, await fetchFees())
      if (isPaid === undefined) throw cannotTell
      return isPaid ? fee : undefined
    },
    /** Call once the payment has succeeded. */
    paid: endDoubt,
    /**
     * Returns the latest pending payment from an earlier form to one of the same people. Skips payments if the points show that they
     * weren't made. The question before paying `fee` names the returned payment.
     */
    paidBefore: (fee: FeePayment) =>
      doubtsAbout(fee).find(
        ({ fee: earlier, before }) =>
          !attempts.pending().some(({ sent }) => same(sent, earlier)) && !(fees && before && wasPaid(earlier, before, fees) === false),
      )?.fee,
  }
}
