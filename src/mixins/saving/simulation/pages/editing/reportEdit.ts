/*
 * Edits two answers of the first stored report, RB02 and RB04, with the outer page and its editor
 * set up together.
 */
import type { SupervisionReport } from '@/common/api/supervision'
import { supervisionReports } from '../../../../../../backend/records/supervision/reports'
import EditReport from '@/pages/workspace/monitor/supervision/report/edit.vue'
import ReportEditor from '@/pages/workspace/monitor/supervision/report/parts/report-editor.vue'
import { answer } from '../../answers'
import { edits } from '../../edits'
import { realPage } from '../../realPage'

const changes = /report\/edit$/
const [{ code }] = supervisionReports as [SupervisionReport]
const page = realPage(EditReport, { changes, query: { reportCode: code } })
/**
 * Looks through the items of all dimensions for the code; a list left out counts as empty.
 */
const part = (itemCode: string) =>
  answer(itemCode, ({ dimensionList = [] }: SupervisionReport) =>
    dimensionList.flatMap(({ resultItemList = [] }) => resultItemList).find(({ formCode }) => formCode === itemCode),
  )

export default edits({
  ...page,
  setup() {
    const parts = page.setup()
    const editor = realPage(ReportEditor, { changes, props: { ...parts, missing: () => '' } }).setup()
    // `edits` reads and changes its parts on `form`, so that has to be the values the outer page
    // holds and hands to the editor.
    return { ...editor, form: parts.form.values }
  },
  records: supervisionReports,
  code,
  parts: { weather: part('RB02'), work: part('RB04') },
  send: ({ submit }) => submit(),
})
