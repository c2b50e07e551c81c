import dayjs from 'dayjs'
import type { DailyFigures, DailyReportText, Direction, ReportConfigChange } from '@/common/api/projectReports'
import { collection } from '../../collection'
import { fail } from '../../service'
import { date, day, now } from '../../time'
import { meetings } from '../meetings/activities'
import { cents, percent } from '../meetings/rates'
import { nodeContents } from './nodeContents'
import { findNode, mainProject, memberCode } from './projects'
import { staffRefs } from './staffTags'

/** Settings for the work report of a project, as they were last sent. A new project has none. */
export const reportConfigs = collection<ReportConfigChange>(() => [
  {
    projectCode: mainProject,
    showFlag: true,
    showTargetPhone: '13800000007,13900005120',
    switchList: [
      { type: 1, status: true },
      { type: 2, status: true },
      { type: 3, status: true },
      {
        type: 4,
        status: true,
        childSwitchList: [
          {
            targetCode: 'VS1024',
            switchList: [
              { type: 42, status: false },
              { type: 45, status: true },
            ],
          },
        ],
      },
      { type: 5, status: true, childSwitchList: [{ targetCode: memberCode(staffRefs()[0]), switchList: [{ type: 51, status: true }] }] },
    ],
  },
])

export const reportedMeetings = (projectCode: string) => {
  const codes = nodeContents
    .filter(({ nodeCode, isDraft }) => !isDraft && findNode(nodeCode)?.project.code === projectCode)
    .map(({ subjectCode }) => subjectCode)
  return meetings.filter(({ code }) => codes.includes(code))
}

// --- Daily reports

export interface StoredReport extends DailyReportText {
  code: string
  projectCode: string
  day: string
  writtenAt: string
}

const work = [
  '上午：3 幢、5 幢上门收票 42 户，收回 31 户。\n下午：街道办会议室核对选票，无效票 2 张已公示。\n明日计划：补走 7 幢未遇到的 11 户。',
  '电话提醒未投票业主 86 户，接通 53 户，其中 18 户当天完成网络投票。',
  '南门、北门各设一个固定投票点，发放资料 126 份，解答提问 31 人次。',
  '与物业核对业主名册，补录联系方式 23 户；2 户产权变更待社区确认。',
  '雨天改为电话征集。',
]

export const dailyReports = collection<StoredReport>(() => {
  const report = (daysAgo: number, given: Partial<StoredReport> = {}): StoredReport => ({
    code: `RB${1000 + daysAgo}`,
    projectCode: mainProject,
    day: date(-daysAgo),
    summarize: work[daysAgo % work.length],
    publishType: 1,
    publishScheduled: '',
    writtenAt: day(-daysAgo, '18:06'),
    ...given,
  })
  // Today's report waits for its time, also in the evening.
  const today = report(0, { publishType: 2, publishScheduled: day(0, now() < day(0, '19:30') ? '20:00' : '23:59'), writtenAt: now() })
  const earlier = Array.from({ length: 62 }, (_, index) => index + 1).filter((daysAgo) => daysAgo % 7 !== 6)
  // The report of one day still lacks its time.
  return [today, ...earlier.map((daysAgo) => report(daysAgo, daysAgo === 2 ? { publishType: 2 } : {}))]
})

export const reportByCode = (code: unknown) => dailyReports.find((report) => report.code === code) ?? fail('日报不存在或已删除')
export const reportOfDay = (projectCode: string, asked: string) =>
  dailyReports.find((report) => report.projectCode === projectCode && report.day === asked)

/** Returns the status of a report: 1 not published, 2 waits for its time, 3 published. */
export function reportStatus({ publishType, publishScheduled }: DailyReportText): number {
  if (publishType !== 2) return 3
  if (!publishScheduled) return 1
  return publishScheduled <= now() ? 3 : 2
}

/** Returns the part of the votes that had come by the end of a day. On some days votes are found invalid, on others no votes come. */
const shareOf = (daysAgo: number) => Math.max(0, 1 - daysAgo / 20 - ({ 3: 0.06, 5: 0.05 }[daysAgo % 7] ?? 0))
const directionOf = (change: number) => Math.sign(change) as Direction

/** Returns the votes of the project's first meeting at the end of a day, with the change since the day before. */
export function figuresOf(projectCode: string, asked: string): DailyFigures | undefined {
  const [turnout] = reportedMeetings(projectCode)[0]?.turnout ?? []
  if (!turnout) return undefined
  const daysAgo = dayjs(date(0)).diff(asked, 'day')
  const votesOn = (ago: number) => Math.round(turnout.votes * shareOf(ago))
  const areaOn = (ago: number) => cents(turnout.area * shareOf(ago))
  const votes = votesOn(daysAgo) - votesOn(daysAgo + 1)
  const area = cents(areaOn(daysAgo) - areaOn(daysAgo + 1))
  return {
    votePercent: percent(votesOn(daysAgo), turnout.totalVotes).toFixed(2),
    voteIncrease: Math.abs(votes),
    voteIncreaseType: directionOf(votes),
    areaPercent: percent(areaOn(daysAgo), turnout.totalArea).toFixed(2),
    areaIncrease: Math.abs(area).toFixed(2),
    areaIncreaseType: directionOf(area),
  }
}
