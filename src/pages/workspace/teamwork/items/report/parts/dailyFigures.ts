/*
 * Turns the numbers of a daily report into two labelled figures, the share of votes and the share
 * of area. One function reads a row of the list, the other a single report, whose area fields have
 * other names and whose changes carry arrows instead of signs.
 */
import type { DailyFigures, DailyReportRow, Direction } from '@/common/api/projectReports'

/** A figure of a daily report about the progress of a vote. */
export interface Figure {
  label: string
  percent: string
  /** Change since the day before. */
  change?: string
  direction?: Direction | null
}

type Given = string | number | null | undefined

export const figuresOfRow = ({
  votePercent,
  voteIncrease,
  voteIncreaseType,
  buildAreaPercent,
  buildAreaIncrease,
  buildAreaIncreaseType,
}: DailyReportRow): Figure[] => {
  // The number 0 counts as missing here, but the string "0" doesn't. If just one share is missing,
  // it shows as 0%.
  if (!votePercent && !buildAreaPercent) return []
  // Direction 0 hides the change. An increase of 3 with direction 1 gives "+3票".
  const change = (by: Given, direction: Given, unit: string) =>
    by && direction !== 0 ? `${direction === 1 ? '+' : '-'}${by}${unit}` : undefined
  return [
    { label: '投票率', percent: `${votePercent || 0}%`, change: change(voteIncrease, voteIncreaseType, '票'), direction: voteIncreaseType },
    {
      label: '面积比',
      percent: `${buildAreaPercent || 0}%`,
      change: change(buildAreaIncrease, buildAreaIncreaseType, 'm²'),
      direction: buildAreaIncreaseType,
    },
  ]
}

export const figuresOfReport = ({
  votePercent,
  voteIncrease,
  voteIncreaseType,
  areaPercent,
  areaIncrease,
  areaIncreaseType,
}: DailyFigures = {}): Figure[] => {
  if (!votePercent && !areaPercent) return []
  // An increase of 3 with direction 1 gives "↑3票". The string "0.00" is truthy, so the area's
  // change is blanked before it gets here.
  const change = (by: Given, direction: Given, unit: string) => (by ? `${direction === 1 ? '↑' : '↓'}${by}${unit}` : undefined)
  return [
    { label: '投票率', percent: `${votePercent || 0}%`, change: change(voteIncrease, voteIncreaseType, '票'), direction: voteIncreaseType },
    {
      label: '面积比',
      percent: `${areaPercent || 0}%`,
      change: change(areaIncrease === '0.00' ? '' : areaIncrease, areaIncreaseType, 'm²'),
      direction: areaIncreaseType,
    },
  ]
}
