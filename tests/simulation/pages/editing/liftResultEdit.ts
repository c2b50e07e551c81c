/*
 * Simulates editing an inspection result of a lift, with its text split into lines and the exact
 * place as a further part. The page learns what to edit from three handovers, which must all be
 * put before its setup.
 */
import { inspectionResults, recordOf } from '../../../../backend/records/inspection/results'
import { evalCurrentProjectAssignType, evalLiftPatInfo, evalTopAssignDataCode } from '@/features/inspection/flowKeys'
import { hasLocalStore } from '@/features/inspection/localStore'
import LiftResultPage from '@/pages/workspace/eval/pat/lift/liftPatPage.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

// The simulation has no local store: all results are sent to the server.
await hasLocalStore()

const stored = inspectionResults.find(({ code }) => code === 'CY0001')!
const { code, assignCode, assignDataCode, pointCode } = stored
const page = realPage(LiftResultPage, { changes: /layer\/enter$/, query: { type: 'edit', code: assignCode, pointCode } })

export default edits({
  ...page,
  setup() {
    // Reads the current record at each opening, and falls back on the first one found if it is no
    // longer stored.
    const result = inspectionResults.find((known) => known.code === code) ?? stored
    evalCurrentProjectAssignType.put(1)
    evalTopAssignDataCode.put('DT')
    // `code` is set after the spread so that it names the inspected item; the result's own code
    // travels as `handleCode`.
    evalLiftPatInfo.put({ ...recordOf(result), code: assignDataCode, name: '', check: true, handleCode: code })
    const { form } = page.setup()
    // The page nests its fields in `form.entry`, so they are lifted out together with `submit`.
    return { form: form.entry, submit: form.submit }
  },
  records: inspectionResults,
  code,
  parts: { ...lines('content'), 'where exactly': text('suffix') },
  outlives: true,
  send: ({ submit }) => submit(),
})
