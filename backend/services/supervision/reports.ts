import type { SupervisionReport, SupervisionReportQuery } from '@/common/api/supervision'
import type { PageOfRows } from '@/common/utils/request'
import { supervisionReports } from '../../records/supervision/reports'
import { type Call, pageOf, service } from '../../service'

export default service({
  'POST /eval/supervision/report/page': ({ body }: Call<SupervisionReportQuery>): PageOfRows<SupervisionReport> => pageOf(
    supervisionReports.filter(({ projectCode, reportType }) => projectCode === body.projectCode && reportType === body.reportType)
      .sort((one, other) => other.createDate!.localeCompare(one.createDate!))
      .map(({ dimensionList: _dimensions, resultList: _results, ...report }) => report),
    body,
  ),
})
