/*
 * Lists, creates, shows, edits and deletes supervision reports, which are kept in a shared array.
 * The numbered entries of reportForms are the report types: a submitted form code is turned back
 * into its number, and that number later finds the form again when the report is edited. Answers
 * pass through reportContent on both creation and editing, so stored reports have one shape.
 */
import type { SupervisionReport, SupervisionReportForm, SupervisionReportQuery, SupervisionReportSubmit } from '@/common/api/supervision'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { otherAnswers, reportContent, reportForms, supervisionReports } from '../../records/supervision/reports'
import { type Call, fail, pageOf, service } from '../../service'
import { now } from '../../time'

const reportByCode = (code: unknown) => supervisionReports.find((report) => report.code === code) ?? fail('汇报不存在')

/**
 * Raised before each use, so the first new report gets the code HB5001.
 */
let lastReport = 5000

/**
 * Rows of the page leave out dimensionList and resultList; the content route returns the whole
 * report. Filtering comes before sorting, so the shared array keeps its order.
 */
export default service({
  'POST /eval/supervision/report/page': ({ body }: Call<SupervisionReportQuery>): PageOfRows<SupervisionReport> =>
    pageOf(
      supervisionReports
        .filter(({ projectCode, reportType }) => projectCode === body.projectCode && reportType === body.reportType)
        .sort((one, other) => other.createDate!.localeCompare(one.createDate!))
        .map(({ dimensionList: _dimensions, resultList: _results, ...report }) => report),
      body,
    ),

  'GET /eval/supervision/report/form/get': ({ query }): SupervisionReportForm => {
    // The type arrives as text in the query, and a type without a form fails here.
    const { reportCode, dimensionList } = reportForms[Number(query.type)] ?? fail('未配置汇报表单')
    return { reportCode, dimensionList }
  },

  'POST /eval/supervision/report/create': ({ body, user }: Call<SupervisionReportSubmit>) => {
    // Searches in the reverse direction, from form code to type number. Object.keys gives text, so
    // the keys become numbers before they are stored as reportType.
    const reportType =
      Object.keys(reportForms)
        .map(Number)
        .find((type) => reportForms[type].reportCode === body.reportCode) ?? fail('汇报表单不存在')
    const form = reportForms[reportType]
    // The title of type 1 carries the full start date and that of other types just the month:
    // 2024-05-06 becomes 2024-05.
    supervisionReports.push({
      code: `HB${++lastReport}`,
      projectCode: body.projectCode,
      title: `${reportType === 1 ? body.startDate : body.startDate.slice(0, 7)} 监理${form.name}`,
      reportType,
      reportTypeName: form.name,
      startTime: body.startDate,
      endTime: body.endDate,
      createDate: now(),
      createUserName: user.name,
      doneDate: now(),
      dimensionList: reportContent(form, body.dimensionResultList),
    })
  },

  'GET /eval/supervision/report/content': ({ query }): SupervisionReport => {
    const report = reportByCode(query.reportCode)
    return { ...report, reportCode: report.code }
  },

  'POST /eval/supervision/report/edit': ({ body }: Call<Pick<SupervisionReportSubmit, 'reportCode' | 'dimensionResultList'>>) => {
    const report = reportByCode(body.reportCode)
    const form = reportForms[report.reportType!]
    // Must be read before the report is overwritten below, because it is taken from the stored
    // report. What it returns is kept in a group with an empty code, so that an edit through the
    // form doesn't drop it.
    const others = otherAnswers(form, report)
    const dimensionList = [
      ...reportContent(form, body.dimensionResultList)!,
      ...(others.length ? [{ code: '', resultItemList: others }] : []),
    ]
    // Changes the stored report in place. The new dimensionList takes over from resultList, which
    // is cleared, and createDate stays as it was, so the report keeps its place in the list.
    Object.assign(report, { dimensionList, resultList: undefined, doneDate: now() })
  },

  'GET /eval/supervision/report/delete': ({ query }) => {
    const { code } = reportByCode(query.code)
    remove(supervisionReports, (report) => report.code === code)
  },
})
