import dayjs from 'dayjs'
import type { DailyReport, DailyReportText } from '@/common/api/projectReports'
import { same } from '@/mixins/saving/copy'

export const [atOnce, atSetTime] = [1, 2] as const

/** Without a code it is a new one. */
export interface DailyReportForm extends DailyReportText {
  code: string
}

export const formOf = ({ code, summarize, publishType, publishSchedule }: DailyReport): DailyReportForm => ({
  code: code ?? '',
  summarize: summarize ?? '',
  publishType: Number(publishType) || atOnce,
  publishScheduled: publishSchedule ? dayjs(publishSchedule).format('YYYY-MM-DD HH:mm:ss') : '',
})

/** Only a report that waits for its time has one. */
export const textOf = ({ summarize, publishType, publishScheduled }: DailyReportText): DailyReportText => ({
  summarize,
  publishType,
  publishScheduled: publishType === atSetTime ? publishScheduled : '',
})

/** Servers may tell the time to the minute alone. */
function toldOf(report: DailyReportForm): DailyReportText {
  const { publishScheduled, ...text } = textOf(report)
  return { ...text, publishScheduled: publishScheduled && dayjs(publishScheduled).format('YYYY-MM-DD HH:mm') }
}

/** Whether the server holds the report as it was sent. */
export const isSaved = (report: DailyReport, sent: DailyReportForm): boolean => same(toldOf(formOf(report)), toldOf(sent))
