/*
 * Simulates editing the first supervision report, with two answers and two table rows as parts.
 * The edit page supplies the form, while the editor component, set up with everything the page
 * returned, supplies `submit`; `setup` joins both into one page. The form is keyed by item code,
 * whereas the stored report keeps its items in lists inside dimensions.
 */
import type { SupervisionReport } from '@/common/api/supervision'
import { supervisionReports } from '../../../../backend/records/supervision/reports'
import EditReport from '@/pages/workspace/monitor/supervision/report/edit.vue'
import ReportEditor from '@/pages/workspace/monitor/supervision/report/parts/report-editor.vue'
import { answer } from '../../answers'
import { edits } from '../../edits'
import { type Parts, realPage } from '../../realPage'

const changes = /report\/edit$/
const [{ code }] = supervisionReports as [SupervisionReport]
const page = realPage(EditReport, { changes, query: { reportCode: code } })
const find = (itemCode: string, { dimensionList = [] }: SupervisionReport) =>
  dimensionList.flatMap(({ resultItemList = [] }) => resultItemList).find(({ formCode }) => formCode === itemCode)
const part = (itemCode: string) => answer(itemCode, (report: SupervisionReport) => find(itemCode, report))

/** Part for one row of the table, which is identified by the text of its first cell. */
const row = (place: string) => {
  // A form row is an object with the key `RB51`; a stored row is an array of cells whose first
  // `fieldValue` holds that text.
  const isIt = (cells: Parts) => (cells.RB51 ?? cells[0].fieldValue) === place
  const rowsIn = (fields: Parts): Parts[] => fields.RB05 ?? find('RB05', fields)?.children ?? []
  return {
    read: (fields: Parts) => rowsIn(fields).some(isIt),
    change(fields: Parts) {
      const rows = rowsIn(fields)
      const others = rows.filter((cells) => !isIt(cells))
      // If the filter dropped nothing, the row is absent and gets added; otherwise it goes. A new
      // stored row copies the cells of `rows[0]`, so the record needs at least one row.
      const isNew = others.length === rows.length
      if (fields.RB05) fields.RB05 = isNew ? [...rows, { _uuid: place, RB51: place, RB52: '', RB53: [] }] : others
      else
        find('RB05', fields)!.children = isNew
          ? [...others, rows[0].map((cell: Parts, column: number) => ({ ...cell, fieldValue: column ? '' : place }))]
          : others
    },
  }
}

export default edits({
  ...page,
  setup() {
    const parts = page.setup()
    const editor = realPage(ReportEditor, { changes, props: { ...parts, missing: () => '' } }).setup()
    return { ...editor, form: parts.form.values }
  },
  records: supervisionReports,
  code,
  parts: { weather: part('RB02'), work: part('RB04'), 'a row': row('屋面'), 'another row': row('地下室') },
  send: ({ submit }) => submit(),
})
