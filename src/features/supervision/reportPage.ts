import type { SupervisionReport, SupervisionReportPage } from '@/common/api/supervision'
import { readReport } from './sentRecords'
import { isRecord, recordsIn } from './storedText'

const reportsIn = (list: unknown) => recordsIn(list).map((report) => ({ ...report, ...readReport(report) }))

/** One page of reports, from a list alone or a record that holds it. Without a number of pages a full page is followed by another one. */
export function reportPageOf(reply: SupervisionReportPage | null | undefined): { rows: SupervisionReport[]; pages?: number } {
  if (!isRecord(reply)) return { rows: reportsIn(reply) }
  const { data, records, list, totalPage, pages } = reply
  return { rows: reportsIn(data ?? records ?? list), pages: Number(totalPage ?? pages) || undefined }
}
