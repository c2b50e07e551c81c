/*
 * Manages the daily reports of projects and the settings for what a report shows. A stored report
 * holds the text and the publication data, while the figures of the day are looked up with
 * figuresOf each time it is read. Its status is also worked out on reading, through reportStatus.
 * Adding and modifying pass through one check of the text, and each project can have one report
 * per day. The remaining calls supply meetings, members and phone numbers.
 */
import dayjs from 'dayjs'
import type {
  DailyReport,
  DailyReportRow,
  DailyReportText,
  ProjectReportConfig,
  ReportConfigChange,
  ReportDayMark,
  ReportedMeeting,
  ReportedMember,
} from '@/common/api/projectReports'
import type { PageOfRows } from '@/common/utils/request'
import { outboundNumbers } from '../../records/calls/outboundNumbers'
import { meetingByCode } from '../../records/meetings/activities'
import { statusOf, statusTexts } from '../../records/meetings/meeting'
import {
  dailyReports,
  figuresOf,
  reportByCode,
  reportConfigs,
  reportedMeetings,
  reportOfDay,
  reportStatus,
  type StoredReport,
} from '../../records/teamwork/projectReports'
import { memberCode, projectByCode, projectRoles } from '../../records/teamwork/projects'
import { remove } from '../../collection'
import { demoFile } from '../../files'
import { fail, pageOf, service, type Call } from '../../service'
import { date, now } from '../../time'

/** Pictures of the members. Some members have none. */
const portraits = [demoFile('avatar.svg'), demoFile('avatar-2.svg'), '', demoFile('avatar-3.svg')]
/**
 * The status is the index: 1 gives the first text and 3 the last. The empty entry only fills
 * position 0.
 */
const reportTexts = ['', '未发布', '定时发布', '已发布']

/** Converts the settings for the reply: calls and replies use the names of the two nested lists the other way round. */
const reply = ({ showFlag, showTargetPhone, switchList }: ReportConfigChange): ProjectReportConfig => ({
  showFlag,
  showTargetPhone,
  switchList: switchList.map(({ type, status, childSwitchList }) => ({
    type,
    status,
    switchList: childSwitchList?.map(({ targetCode, switchList: parts }) => ({ targetCode, childSwitchList: parts })),
  })),
})

function rowOf(report: StoredReport): DailyReportRow {
  const { code, day, summarize, publishScheduled, writtenAt, projectCode } = report
  const status = reportStatus(report)
  // The area figures are taken out because the row carries them under other names. The vote
  // figures go through unchanged. On a day without figures these fields are simply undefined.
  const { areaPercent, areaIncrease, areaIncreaseType, ...votes } = figuresOf(projectCode, day) ?? {}
  // The weekday is a position in the text that starts with Sunday: day 0 gives 日 and day 3 gives
  // 三. The publication date is null for an unpublished report. Otherwise it is the scheduled time
  // or, if that is empty, the time of writing.
  return {
    code,
    summarize,
    status,
    statusText: reportTexts[status],
    date: day === date(0) ? '今天' : dayjs(day).format('MM月DD日'),
    weekDay: `星期${'日一二三四五六'[dayjs(day).day()]}`,
    ...votes,
    buildAreaPercent: areaPercent,
    buildAreaIncrease: areaIncrease,
    buildAreaIncreaseType: areaIncreaseType,
    publishDate: status === 1 ? null : (publishScheduled || writtenAt).slice(0, 16),
  }
}

/**
 * The list has exactly one entry, which is an empty object on a day without figures.
 */
const figures = (projectCode: string, day: string) => ({ reportList: [figuresOf(projectCode, day) ?? {}] })

function detailOf(report: StoredReport): DailyReport {
  const { code, projectCode, day, summarize, publishType, publishScheduled } = report
  return {
    code,
    summarize,
    publishType,
    publishSchedule: publishScheduled.slice(0, 16),
    status: reportStatus(report),
    ...figures(projectCode, day),
  }
}

/**
 * Returns just these three fields, so anything else in the body, such as a code, can't overwrite
 * data of the stored report.
 */
function written({ summarize, publishType, publishScheduled }: DailyReportText): DailyReportText {
  if (!summarize.trim()) fail('请输入总结内容')
  return { summarize, publishType, publishScheduled }
}

/**
 * Raised before use, so the first report added gets RB5001.
 */
let lastReport = 5000

export default service({
  'GET /teamwork/tk/project/report/config': ({ query }) => {
    const config = reportConfigs.find(({ projectCode }) => projectCode === projectByCode(query.projectCode).code)
    // A project without settings gets null, not a set of defaults.
    return config ? reply(config) : null
  },
  'POST /teamwork/tk/project/report/config/set': ({ body }: Call<ReportConfigChange>) => {
    const { code } = projectByCode(body.projectCode)
    // Removing the old entry first keeps one entry per project. The body is stored in the form it
    // was sent in, and the conversion for the client happens on reading.
    remove(reportConfigs, ({ projectCode }) => projectCode === code)
    reportConfigs.push(body)
  },

  'GET /teamwork/tk/project/subject/relate': ({ query }) =>
    reportedMeetings(projectByCode(query.projectCode).code).map((meeting): ReportedMeeting => {
      const status = statusOf(meeting)
      // Both times are cut to the minute. The cast is needed because map returns an array of
      // unknown length to the type checker.
      const [startDate, endDate] = [meeting.startDate, meeting.endDate].map((time) => time.slice(0, 16)) as [string, string]
      return { subjectCode: meeting.code, subjectTitle: meeting.title, startDate, endDate, status, statusText: statusTexts[status] }
    }),
  'GET /teamwork/tk/project/member/list': ({ query }) =>
    projectByCode(query.projectCode).administrators.map(({ phone, name, tags }, index): ReportedMember => ({
      code: memberCode({ phone, name }),
      name,
      phone,
      image: portraits[index % 4],
      tagList: projectRoles.filter(({ value }) => tags.includes(value)),
    })),
  'GET /poll/subject/caller/list': ({ query }): string[] =>
    // A meeting that has ended makes no more calls.
    statusOf(meetingByCode(query.subjectCode)) === 7 ? [] : outboundNumbers[0].phoneNums!.map(({ phoneNum }) => String(phoneNum)),

  'GET /teamwork/tk/project/daily/report/view': ({ query }): ReportDayMark[] =>
    dailyReports
      .filter(({ projectCode, day }) => projectCode === query.projectCode && day.startsWith(`${query.month}-`))
      .map(({ code, day }) => ({ monthDay: Number(day.slice(8)), hasReportFlag: true, code })),

  'POST /teamwork/tk/project/daily/report/page': ({ body }: Call<{ projectCode: string; search: string }>): PageOfRows<DailyReportRow> => {
    // A blank search text finds all reports of the project. The filter also makes a new array, so
    // the sort below doesn't reorder the stored reports.
    const found = dailyReports.filter(
      ({ projectCode, summarize }) => projectCode === body.projectCode && summarize.includes(body.search.trim()),
    )
    // Newest day first. The days sort correctly as text because year, month and day have fixed
    // lengths.
    const page = pageOf(
      found.sort((one, other) => other.day.localeCompare(one.day)),
      body,
    )
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /teamwork/tk/project/daily/report/detail': ({ query }) => detailOf(reportByCode(query.code)),
  'GET /teamwork/tk/project/today/report': ({ query }): DailyReport => {
    const { code } = projectByCode(query.projectCode)
    const report = reportOfDay(code, date(0))
    // Without a report for today, the reply holds only the figures. It then has no code, by which
    // a client can tell that nothing has been written yet.
    return report ? detailOf(report) : figures(code, date(0))
  },

  'POST /teamwork/tk/project/daily/report/add': ({ body }: Call<DailyReportText & { projectCode: string }>) => {
    const { code: projectCode } = projectByCode(body.projectCode)
    // Checked before the text, so a second report for the day is refused whatever it contains.
    if (reportOfDay(projectCode, date(0))) fail('今日日报已存在，请勿重复添加')
    // The text is checked first within the object, so a blank summary fails before the counter is
    // raised. The day is always today and can't be chosen by the sender.
    dailyReports.push({ ...written(body), code: `RB${++lastReport}`, projectCode, day: date(0), writtenAt: now() })
  },
  'POST /teamwork/tk/project/daily/report/modify': ({ body }: Call<DailyReportText & { code: string }>) => {
    const report = reportByCode(body.code)
    // Separates the summary, which can always be changed, from the publication data. The status is
    // worked out before the report is changed, so the state before this call decides: at status 3
    // a new time sent along is dropped, while the new summary is saved.
    const { summarize, ...publishing } = written(body)
    // The time and kind of publication can't be changed after the publication.
    Object.assign(report, { summarize }, reportStatus(report) === 3 ? {} : publishing)
  },
})
