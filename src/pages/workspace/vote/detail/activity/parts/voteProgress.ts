/*
 * Turns a progress report into display lines: two rates held against one shared threshold, and one
 * coloured row with split shares for each entry of `joinReports`.
 */
import type { SubjectVoteProgress } from '@/common/api/pollResults'

/**
 * The comparison is inclusive: 66.67 counts as reached, 66.66 doesn't.
 */
const neededPercent = 66.67

const statusColors: Partial<Record<number, string>> = { 1: '#FF7D00', 2: '#165DFF', 3: '#00B42A', 4: '#2E25B2' }

/**
 * "70.5%" gives 70.5; missing or non-numeric text gives 0, so a rate never becomes NaN.
 */
const percentOf = (text?: string) => Number(text?.replace('%', '')) || 0

/**
 * "12/30%" gives amount "12" and percent "30%"; missing text gives two empty strings.
 */
const splitShare = (text?: string) => {
  const [amount = '', percent = ''] = text?.split('/') ?? []
  return { amount, percent }
}

/** Turns a report into the lines that the page shows. */
export function readProgress(report: SubjectVoteProgress) {
  const rate = (label: string, percentText: string, cast: string, missing: number, unit: string) => {
    const percent = percentOf(percentText)
    return { label, percent, percentText: percentText || '0%', reached: percent >= neededPercent, cast, missing, unit }
  }
  return {
    ...report,
    rates: [
      rate('投票率：', report.votePercent, `${report.voteCount}票`, report.rightReachStandard, '票'),
      rate('面积比：', report.areaPercent, `${report.voteArea} ㎡`, report.buildReachStandard, '㎡'),
    ],
    joined: (report.joinReports ?? []).map(({ status, statusText, rightsAndPercent, buildAreaAndPercent }) => ({
      text: statusText,
      color: statusColors[status],
      rights: splitShare(rightsAndPercent),
      area: splitShare(buildAreaAndPercent),
    })),
    showProcess: true,
    showDetail: true,
  }
}
