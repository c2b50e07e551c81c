/*
 * Simulates refunding a paid fee, which also takes back the points gained with it. `points` joins
 * the fee's status and the gain into one field, `areBack`, so that both change together when the
 * simulation sets it.
 */
import { remove } from '../../../../backend/collection'
import { fees, feeStates } from '../../../../backend/records/money/fees'
import { gains } from '../../../../backend/records/money/points'
import RefundPage from '@/pages/workspace/good/balance/parttimeFee/refundPage.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const fee = fees.find(({ userCode, status }) => userCode === 'OP1001' && status === feeStates.paid)!
const { code, userCode, activityCode } = fee
/**
 * Kept from the start, since the setter needs this object to restore the gain after a refund.
 */
const gain = gains.find(({ feeCode }) => feeCode === code)!
const points = {
  get areBack() {
    return fee.status === feeStates.refunded
  },
  set areBack(to) {
    // Removing first keeps the gain single: setting `false` twice still leaves one entry.
    remove(gains, ({ feeCode }) => feeCode === code)
    if (!to) gains.push(gain)
    fee.status = to ? feeStates.refunded : feeStates.paid
  },
}

export default decides({
  ...realPage(RefundPage, { changes: /amount\/refund$/, query: { code: activityCode, userCode, type: 'offline' } }),
  record: points,
  field: 'areBack',
  open: false,
  // The page lists fees that can be refunded, so a fee missing from the list is shown as refunded.
  shown: ({ list }) => !list.value.some((other: typeof fee) => other.code === code),
  decisions: [
    {
      to: true,
      send({ checked, handleSubmit }) {
        checked.value = [code]
        return handleSubmit()
      },
    },
  ],
  isTakenOnce: true,
})
