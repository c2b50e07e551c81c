/*
 * Saves plans for the supervision project `JL3002` and recognizes them by title.
 */
import { supervisionPlans } from '../../../../backend/records/supervision/plans'
import PlanForm from '@/pages/workspace/monitor/property-supervision/add-point/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(PlanForm, { changes: /cycle\/(create|edit)$/, query: { code: 'JL3002' } }),
  records: supervisionPlans,
  textOf: ({ title }) => title,
  // Moves the end of the stored plan, a field that the form code here leaves alone.
  shared: (plan) => (plan.endTime = '2099-01-01 10:00'),
  type: ({ form }, text) => (form.title = text),
  send: ({ submit }) => submit(),
})
