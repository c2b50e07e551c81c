/*
 * Writes supervision reports through two components, the page and its editor. The text is a year,
 * which becomes the date of the report.
 */
import { supervisionReports } from '../../../../backend/records/supervision/reports'
import AddReport from '@/pages/workspace/monitor/supervision/report/add.vue'
import ReportEditor from '@/pages/workspace/monitor/supervision/report/parts/report-editor.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const changes = /report\/(create|edit|delete)$/
const page = realPage(AddReport, { changes, query: { projectCode: 'JL3001', reportType: '1' } })

export default creates({
  ...page,
  // The page is set up first and its parts become props of the editor, whose own parts are then
  // used. `missing` always returns an empty text.
  setup: () => realPage(ReportEditor, { changes, props: { ...page.setup(), missing: () => '' } }).setup(),
  records: supervisionReports,
  // Reports are told apart by the year of their date.
  textOf: ({ startTime }) => startTime?.slice(0, 4),
  shared: ({ dimensionList }) => (dimensionList![0].resultItemList![1].fieldValue = '多云'),
  fill: ({ form }) =>
    Object.assign(form.values, { RB03: '25', RB04: '巡查屋面', RB05: [{ _uuid: '1', RB51: '屋面', RB52: '', RB53: [] }] }),
  // '2027' is entered as '2027-06-16', and the first four characters of the stored date give
  // '2027' again.
  type: ({ form }, text) => (form.values.RB01 = `${text}-06-16`),
  send: ({ submit }) => submit(),
})
