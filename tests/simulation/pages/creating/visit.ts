/*
 * Simulates submitting a supervision form, with the value of the form item WX03 as the text that
 * is typed and then found again in the stored visit.
 */
import { supervisionVisits } from '../../../../backend/records/supervision/visits'
import VisitPage from '@/pages/workspace/monitor/property-supervision/task/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const query = { itemCode: 'WY03', projectCode: 'JL3002', formCode: 'WYB01', cycleCode: 'JH3001' }

export default creates({
  ...realPage(VisitPage, { changes: /item\/form\/submit$/, query }),
  records: supervisionVisits,
  // A visit without answers in the group WX, or without this item, yields undefined.
  textOf: ({ answers }) => answers.WX?.find(({ formItemCode }) => formItemCode === 'WX03')?.fieldValue,
  type: ({ form }, text) => (form.values.WX03 = text),
  send: ({ save }) => save({ done: '已提交', leaves: true }),
  latestCounts: true,
})
