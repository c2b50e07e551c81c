/*
 * Simulates deleting a result of one check item, on a page that shows results only after the user
 * has gone down to an item.
 */
import { inspectionResults } from '../../../../backend/records/inspection/results'
import ItemsPage from '@/pages/workspace/eval/pat/gov/checkItemInitPage.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = inspectionResults.find(({ assignCode }) => assignCode === 'KH3001')!

const page = realPage(ItemsPage, { changes: /result\/delete$/, query: { code: 'KH3001', pointId: '3001', cycleId: record.cycleCode } })

export default deletes({
  ...page,
  setup() {
    const parts = page.setup()
    // Goes down to the item right after setup, at each opening, so that `remove` runs at the
    // item's level.
    parts.down({ title: '门岗', code: 'ZX01' })
    return parts
  },
  records: inspectionResults,
  record,
  send: ({ remove }) => remove({ ...record, handleCode: record.code }),
})
