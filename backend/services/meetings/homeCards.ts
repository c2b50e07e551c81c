/*
 * Hands out the risk warnings page by page, calling for the list again on every request.
 */
import type { RiskWarningSubject } from '@/common/api/poll'
import type { PageOfRows } from '@/common/utils/request'
import { riskWarnings } from '../../records/meetings/riskWarnings'
import { pageOf, service } from '../../service'

export default service({
  'POST /poll/subject/warning/page': ({ body }): PageOfRows<RiskWarningSubject> => pageOf(riskWarnings(), body),
})
