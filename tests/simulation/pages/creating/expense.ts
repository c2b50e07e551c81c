/*
 * Applies for expenses through the expense form and tells them apart by amount.
 */
import { expenses, expenseStates } from '../../../../backend/records/money/expenses'
import ExpenseForm from '@/features/money/expense-form.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(ExpenseForm, { changes: /amount\/(apply|cancel)$/, props: { activityCode: 'T1' } }),
  records: expenses,
  // A withdrawn expense gives false instead of its amount, so it doesn't pass for an application
  // with that amount.
  textOf: ({ amount, checkStatus }) => checkStatus !== expenseStates.withdrawn && amount,
  // Changes the state of the stored record to passed, while its amount stays.
  shared: (record) => (record.checkStatus = expenseStates.passed),
  fill({ form, feeType }) {
    Object.assign(form, { happenDate: '2027-06-01', desc: '打印', vouchers: [{ url: 'http://a/1.png', name: '1.png' }] })
    feeType.value = 1
  },
  type: ({ form }, text) => (form.amount = text),
  send: ({ handleSubmit }) => handleSubmit(),
})
