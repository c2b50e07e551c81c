/*
 * Rates the project `XM2001` and recognizes the ratings by name.
 */
import { ratings } from '../../../../backend/records/teamwork/projectRatings'
import RatingForm from '@/pages/workspace/teamwork/items/rate/add/index.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(RatingForm, { changes: /evaluation\/(add|modify)$/, query: { projectCode: 'XM2001' } }),
  records: ratings,
  textOf: ({ name }) => name,
  // Changes the content of the stored rating, which the form code here never fills in, and keeps
  // the name.
  shared: (record) => (record.content = '东门见'),
  fill: ({ form }) => (form.phone = '13900000000'),
  type: ({ form }, text) => (form.name = text),
  send: ({ submit }) => submit(),
})
