/*
 * Simulates exchanging points for a payout, seen as a single yes-or-no decision. No stored record
 * has such a field, so `points` derives it from the payouts of one user.
 */
import { payouts, payoutStates } from '../../../../backend/records/money/payouts'
import { decidePayout } from '../../../../backend/records/money/points'
import PayoutPage from '@/pages/user/points/pointsPayout.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const waiting = () => payouts.filter(({ userCode, status }) => userCode === 'OP1001' && status === payoutStates.waiting)
const points = {
  get areExchanged() {
    return waiting().length > 0
  },
  /** Setting `false` refuses the waiting exchanges, as an auditor may do. */
  set areExchanged(to) {
    // `waiting()` returns a fresh array, so orders that change status in the loop do not disturb
    // it. Setting `true` does nothing: only the page creates an exchange.
    if (!to) for (const order of waiting()) decidePayout(order, false, {})
  },
}
export default decides({
  ...realPage(PayoutPage, { changes: /writeOff\/apply$/ }),
  record: points,
  field: 'areExchanged',
  open: false,
  shown: ({ isSuccessPage }) => isSuccessPage.value,
  decisions: [{ to: true, send: ({ exchange }) => exchange() }],
  isTakenOnce: true,
})
