import { supervisionPlans } from '../../../../backend/records/supervision/plans'
import PlanForm from '@/pages/workspace/monitor/property-supervision/add-point/index.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(PlanForm, { changes: /cycle\/edit$/, query: { code: 'JL3002', pointId: 'JH3002', mode: 'edit' } }),
  records: supervisionPlans,
  code: 'JH3002',
  parts: {
    title: text('title'),
    end: {
      read: ({ endTime }) => endTime,
      change(plan, by) {
        const [one, other] = by === 'me' ? ['2031', '2032'] : ['2033', '2034']
        plan.endTime = `${plan.endTime.startsWith(one!) ? other : one}-01-01 10:00`
      },
    },
  },
  send: ({ submit }) => submit(),
})
