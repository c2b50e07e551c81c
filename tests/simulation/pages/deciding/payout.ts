import { payouts } from '../../../../backend/records/money/payouts'
import AuditPage from '@/pages/user/amountAudit/applyAuditPage.vue'
import { decides } from '../../decides'
import { realPage } from '../../realPage'

const order = payouts.find(({ userCode, status }) => userCode !== 'OP1001' && status === 2)!
/** The order, which also notes who has decided. */
const record = {
  get status() {
    return order.status
  },
  set status(status) {
    Object.assign(order, { status, checkUserName: status === 2 ? undefined : '顾明远', checkTime: undefined })
  },
}

export default decides({
  ...realPage(AuditPage, { changes: /sideline\/check$/, query: { type: 'audit', payNo: order.payOrderNo } }),
  record,
  field: 'status',
  open: 2,
  shown: ({ editable }) => (editable.value ? 2 : undefined),
  decisions: [
    // `decide` also returns true if a colleague was faster: only the toast tells a success.
    { to: 3, send: async ({ decide }) => void (await decide(1, '支付宝已转账')) },
    { to: 4, send: async ({ decide }) => void (await decide(2, '')) },
  ],
})
