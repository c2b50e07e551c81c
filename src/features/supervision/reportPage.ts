import type { SupervisionReport, SupervisionReportPage } from '@/common/api/supervision'
import { readReport } from './sentRecords'
import { isRecord, recordsIn } from './storedText'

const reportsIn = (list: unknown) => recordsIn(list).map((report) => ({ ...report, ...readReport(report) }))

/**
 * Reads a page of reports, from a list or from a record that contains the list. If the number of pages is unknown, another page is
 * expected after a full page.
 */
export function reportPageOf(reply: SupervisionReportPage | null | undefined): { rows: SupervisionReport[]; pages?: number } {
  if (!isRecord(reply)) return { rows: reportsIn(reply) }
  const { data, records, list, totalPage, pages } = reply
  return { rows: reportsIn(data ?? records ?? list), pages: Number(totalPage ?? pages) || undefined }
}
