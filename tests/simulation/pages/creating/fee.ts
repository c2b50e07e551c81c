/*
 * Enters fees for one person and project, both given by the query, and recognizes them by amount.
 * Date, time and fee type are the same for every fee.
 */
import { fees } from '../../../../backend/records/money/fees'
import FeeForm from '@/pages/workspace/good/balance/parttimeFee/addFee.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(FeeForm, { changes: /amount\/paying/, query: { code: 'VS1201', type: 'offline', gCode: 'GO2001', uCode: 'OP1001' } }),
  records: fees,
  textOf: ({ amount }) => amount,
  fill({ form, feeType }) {
    Object.assign(form, { date: '2027-06-01', time: '1' })
    feeType.value = 1
  },
  type: ({ form }, text) => (form.amount = text),
  send: ({ handleSubmit }) => handleSubmit(),
  remembers: true,
})
