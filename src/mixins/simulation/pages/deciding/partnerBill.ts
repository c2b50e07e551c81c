/*
 * Confirms a bill that has no confirmer yet, on the page opened with the bill's code.
 */
import { settleOrders } from '../../../../../backend/records/money/settleOrders'
import BillPage from '@/pages/user/projectSettle/confirm.vue'
import { decides } from '../../decides'
import { type Parts, realPage } from '../../realPage'

const bill = settleOrders.find(({ confirmedBy }) => !confirmedBy)!
const confirmation = { to: '沈嘉宁', send: (page: Parts) => page.confirm() }

export default decides({
  ...realPage(BillPage, { changes: /detail\/confirm$/, query: { partnerCode: bill.code } }),
  record: bill,
  field: 'confirmedBy',
  open: '',
  // The page tells only whether the bill is confirmed, not by whom, so a confirmed bill yields
  // undefined.
  shown: ({ isConfirmed }) => (isConfirmed.value ? undefined : ''),
  decisions: [confirmation, confirmation],
})
