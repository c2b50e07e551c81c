import { type FeePayment, fetchParttimeFees, type ParttimeFeeItem, payFee, proposeFee } from '@/common/api/settle'
import { amountOf } from '@/common/utils/amounts'
import { answeredToOther, outcomeOf } from '@/common/utils/requestFailures'
import { cannotTell, createAttempts } from '@/mixins/saving/attempts'
import { same } from '@/mixins/saving/copy'
import { lookOfCall } from '@/runtime'
import { doubtsAbout, endDoubt, noteDoubt } from './doubtfulPayments'
import { feeAnswers, noteFeeChange } from './feeChanges'
import { feeOf, wasPaid } from './paidFees'

interface Due {
  activityCode: string
  channel?: number
  /** Whom a fee is proposed for; empty: several people, by hand. */
  userCode?: string
  /** The figures with which the form was opened. They hold only where the server can't be asked. */
  known: Partial<Record<'sPay' | 'sAmount' | 'time', string>>
  /** Whether the points in the form are those that were proposed. */
  isAsProposed?: () => boolean
}

const proposed = (value?: number | string | null) => (amountOf(value) ? String(value) : '')

/** What is due to people at this moment, also after others have paid. `propose` takes it into the form. */
export function useDueFees(
  { activityCode, channel, userCode, known, isAsProposed }: Due,
  propose: (fee: { time: string; amount: string }) => void,
) {
  const fetchFees = async () => (await fetchParttimeFees({ activityCode, channel })).data?.itemList ?? []
  let fees: ParttimeFeeItem[] | undefined
  const attempts = createAttempts<FeePayment>()
  /** What this form may have paid is neither proposed anew nor taken for older. */
  const isInDoubt = () => attempts.inDoubt().length > 0
  /** A payment under way goes by it also where its page has closed. */
  let latest = 0

  function question() {
    if (!fees) return { totalAmount: known.sPay || '0', settledAmount: known.sAmount || '0', totalWorkload: known.time || '0' }
    const { shouldPay, settleAmount, servicePeriodValue } = feeOf(userCode!, fees) ?? {}
    return { totalAmount: String(shouldPay || 0), settledAmount: String(settleAmount || 0), totalWorkload: String(servicePeriodValue || 0) }
  }

  async function refresh(): Promise<void> {
    if (isInDoubt()) return
    const own = ++latest
    const isLatest = () => own === latest
    const look = lookOfCall()
    await (look?.during(feeAnswers) ?? feeAnswers())
    const loaded = await fetchFees().catch(() => fees)
    if (!isLatest() || isInDoubt()) return
    fees = loaded
    if (!userCode) return
    const failure = look?.failure
    const reply = await proposeFee({ userCode, activityCode, channel, ...question() }).catch(() => undefined)
    // Points that were typed need no proposal.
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
        if (outcomeOf(failure) !== 'unknown' && failure !== answeredToOther) wasNotMade()
        throw failure
      }
    },
    /** The payment itself, if it was made although its answer got lost. */
    async findPaid(fee: FeePayment) {
      const isPaid = fees && wasPaid(fee, fees, await fetchFees())
      if (isPaid === undefined) throw cannotTell
      return isPaid ? fee : undefined
    },
    /** The user has been told that it was made. */
    paid: endDoubt,
    /** What an earlier form has paid to the same people without an answer, unless the server is known not to have it. */
    paidBefore: (fee: FeePayment) =>
      doubtsAbout(fee).find(
        ({ fee: earlier, before }) =>
          !attempts.inDoubt().some(({ sent }) => same(sent, earlier)) && !(fees && before && wasPaid(earlier, before, fees) === false),
      )?.fee,
  }
}
