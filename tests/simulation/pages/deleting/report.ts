/*
 * Simulates deleting a supervision report from its own detail page, so `remove` needs no argument:
 * the query already names the report.
 */
import { supervisionReports } from '../../../../backend/records/supervision/reports'
import ReportPage from '@/pages/workspace/monitor/supervision/report/detail.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const [record] = supervisionReports

export default deletes({
  ...realPage(ReportPage, { changes: /report\/delete/, query: { reportCode: record!.code } }),
  records: supervisionReports,
  record: record!,
  send: ({ remove }) => remove(),
})
