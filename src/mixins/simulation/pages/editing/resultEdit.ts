/*
 * Edits the description and the place of a stored inspection result. The page gets its input from
 * two flow keys besides the query, so `setup` fills both before it sets up the page.
 */
import { inspectionResults, recordOf } from '../../../../../backend/records/inspection/results'
import { evalGovCurrentPatInfo, evalGovProjectInfo } from '@/features/inspection/flowKeys'
import { hasLocalStore } from '@/features/inspection/localStore'
import ResultPage from '@/pages/workspace/eval/pat/gov/govPatPage.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

// There is none here: all goes to the server.
await hasLocalStore()

const stored = inspectionResults.find(({ assignCode }) => assignCode === 'KH3001')!
const { code, assignDataCode } = stored
const page = realPage(ResultPage, { changes: /layer\/enter$/, query: { type: 'edit', assignDataCode } })

export default edits({
  ...page,
  setup() {
    // Looked up anew at each setup, because the array may hold another object for this code by
    // then; `stored` serves if the code is gone.
    const result = inspectionResults.find((known) => known.code === code) ?? stored
    evalGovProjectInfo.put({ assignCode: 'KH3001', communityId: 3001, btnType: 1 } as never)
    evalGovCurrentPatInfo.put({ handles: [{ ...recordOf(result), handleCode: code }] } as never)
    const { form } = page.setup()
    // Lifts the form's entry and `submit` to the names that `parts` and `send` work with.
    return { form: form.entry, submit: form.submit }
  },
  records: inspectionResults,
  code,
  parts: { description: text('content'), place: text('suffix') },
  outlives: true,
  send: ({ submit }) => submit(),
})
