/*
 * Simulates editing supervision plan JH3002: the form opens in edit mode, its title and end time
 * are the parts that change, and `submit` sends them.
 */
import { supervisionPlans } from '../../../../backend/records/supervision/plans'
import PlanForm from '@/pages/workspace/monitor/property-supervision/add-point/index.vue'
import { edits, text, time } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(PlanForm, { changes: /cycle\/edit$/, query: { code: 'JL3002', pointId: 'JH3002', mode: 'edit' } }),
  records: supervisionPlans,
  code: 'JH3002',
  parts: { title: text('title'), end: time('endTime', '-01-01 10:00') },
  send: ({ submit }) => submit(),
})
