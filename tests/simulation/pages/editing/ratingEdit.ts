/*
 * Simulates editing rating PJ1002 of project XM2001, where the name is one part and `lines`
 * supplies the parts for the content.
 */
import { ratings } from '../../../../backend/records/teamwork/projectRatings'
import RatingForm from '@/pages/workspace/teamwork/items/rate/add/index.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(RatingForm, { changes: /evaluation\/modify$/, query: { projectCode: 'XM2001', code: 'PJ1002' } }),
  records: ratings,
  code: 'PJ1002',
  parts: { name: text('name'), ...lines('content') },
  send: ({ submit }) => submit(),
})
