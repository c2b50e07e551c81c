/*
 * Simulates deleting an inspection result from the page of a single lift, found by the point code
 * DT0102.
 */
import { inspectionResults } from '../../../../backend/records/inspection/results'
import { evalTopAssignDataCode } from '@/features/inspection/flowKeys'
import { hasLocalStore } from '@/features/inspection/localStore'
import LiftPage from '@/pages/workspace/eval/pat/lift/liftSubListPage.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

// The simulation has no local store: all results are on the server.
await hasLocalStore()

const record = inspectionResults.find(({ pointCode }) => pointCode === 'DT0102')!
const page = realPage(LiftPage, { changes: /result\/delete$/, query: { key: record.assignCode, code: record.pointCode } })

export default deletes({
  ...page,
  setup() {
    // The top item is handed over before the page's setup, as the query carries only assignment
    // and point.
    evalTopAssignDataCode.put('DT')
    return page.setup()
  },
  records: inspectionResults,
  record,
  // `code` names the inspected item and `handleCode` the result itself.
  send: ({ remove }) => remove({ code: record.assignDataCode, handleCode: record.code }),
})
