import dayjs from 'dayjs'
import type { DailyReport, DailyReportText } from '@/common/api/projectReports'
import { same } from '@/common/utils/copy'

export const [atOnce, atSetTime] = [1, 2] as const

/** Form of a daily report. Without a code the report is new. */
export interface DailyReportForm extends DailyReportText {
  code: string
}

export const formOf = ({ code, summarize, publishType, publishSchedule }: DailyReport): DailyReportForm => ({
  code: code ?? '',
  summarize: summarize ?? '',
  publishType: Number(publishType) || atOnce,
  publishScheduled: publishSchedule ? dayjs(publishSchedule).format('YYYY-MM-DD HH:mm:ss') : '',
})

/** Returns the fields to send. Only a report that is published at a set time has a time. */
export const textOf = ({ summarize, publishType, publishScheduled }: DailyReportText): DailyReportText => ({
  summarize,
  publishType,
  publishScheduled: publishType === atSetTime ? publishScheduled : '',
})

/** Returns the fields for a comparison. Seconds are removed, because servers may leave them out. */
function toldOf(report: DailyReportForm): DailyReportText {
  const { publishScheduled, ...text } = textOf(report)
  return { ...text, publishScheduled: publishScheduled && dayjs(publishScheduled).format('YYYY-MM-DD HH:mm') }
}

/** Tells whether the server has the report as it was sent. */
export const isSaved = (report: DailyReport, sent: DailyReportForm): boolean => same(toldOf(formOf(report)), toldOf(sent))
