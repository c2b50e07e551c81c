/*
 * Enters inspection results for one item of a project, with the typed text as content.
 */
import { inspectionResults } from '../../../../backend/records/inspection/results'
import { evalGovProjectInfo } from '@/features/inspection/flowKeys'
import { hasLocalStore } from '@/features/inspection/localStore'
import ResultPage from '@/pages/workspace/eval/pat/gov/govPatPage.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const page = realPage(ResultPage, { changes: /layer\/enter$/, query: { type: 'add', id: '3001', assignDataCode: 'ZX0101' } })

// The simulation has no local store: all results are sent to the server.
await hasLocalStore()

export default creates({
  ...page,
  setup() {
    // Has to be stored before `page.setup()` runs, as the query gives just the item and an id, not
    // the project's `assignCode`.
    evalGovProjectInfo.put({ assignCode: 'KH3001', communityId: 3001, btnType: 1 } as never)
    return page.setup()
  },
  records: inspectionResults,
  textOf: ({ content }) => content,
  // Changes the suffix of the stored result and leaves its content.
  shared: (record) => (record.suffix = '东侧'),
  type: ({ form }, text) => (form.entry.content = text),
  send: ({ form }) => form.submit({ value: 1 }),
})
