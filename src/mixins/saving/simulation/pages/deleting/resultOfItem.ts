/*
 * Has one stored inspection result removed through the real items page, by way of `deletes`.
 */
import { inspectionResults } from '../../../../../../backend/records/inspection/results'
import ItemsPage from '@/pages/workspace/eval/pat/gov/checkItemInitPage.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = inspectionResults.find(({ assignCode }) => assignCode === 'KH3001')!

export default deletes({
  ...realPage(ItemsPage, { changes: /result\/delete$/, query: { code: 'KH3001', pointId: '3001' } }),
  records: inspectionResults,
  record,
  // A copy goes in, with the record's own `code` as its `handleCode`.
  send: ({ remove }) => remove({ ...record, handleCode: record.code }),
})
