/*
 * Simulates a partner who confirms a settlement bill that nobody has confirmed yet.
 */
import { settleOrders } from '../../../../backend/records/money/settleOrders'
import BillPage from '@/pages/user/projectSettle/confirm.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const bill = settleOrders.find(({ confirmedBy }) => !confirmedBy)!

export default decides({
  ...realPage(BillPage, { changes: /detail\/confirm$/, query: { partnerCode: bill.code } }),
  record: bill,
  field: 'confirmedBy',
  open: '',
  // The page only knows whether the bill is confirmed, not by whom, so it yields either the `open`
  // value or undefined.
  shown: ({ isConfirmed }) => (isConfirmed.value ? undefined : ''),
  decisions: [{ to: '沈嘉宁', send: ({ confirm }) => confirm() }],
})
