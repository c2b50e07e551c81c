/*
 * Simulates deleting the first supervision plan from the list of plans; the query's project code
 * has to be the one that owns it.
 */
import { supervisionPlans } from '../../../../backend/records/supervision/plans'
import PlansPage from '@/pages/workspace/monitor/property-supervision/check-list/index.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const [record] = supervisionPlans

export default deletes({
  ...realPage(PlansPage, { changes: /cycle\/delete$/, query: { code: 'JL3002' } }),
  records: supervisionPlans,
  record: record!,
  send: ({ remove }) => remove(record),
})
