/*
 * Loads the call figures of an order for a range of days and shapes them for display. Each loaded
 * row passes through `withNames`, which turns the totals into named counts, while `bars` reads
 * three counts straight from the row.
 */
import { fetchOperatorCallStatistics, type OperatorCallStats } from '@/common/api/cs'
import type { OperatorFigures, OperatorStatistics } from '@/features/orders/operatorStatistics'

type CalledRow = OperatorFigures & Pick<OperatorCallStats, 'callCount' | 'voteCount' | 'joinNotVoteCount'>

/** Statistics of the calls that an order's telephonists have made. */
export const callStatistics: OperatorStatistics<CalledRow> = {
  // The range covers both days in full. A reply without data stays undefined instead of becoming
  // an empty list.
  async load({ code: assignCode }, firstDay, lastDay) {
    const { data } = await fetchOperatorCallStatistics({ assignCode, start: `${firstDay} 00:00:00`, end: `${lastDay} 23:59:59` })
    return { data: data?.map(withNames) }
  },
  bars: [
    { name: '总次数', color: '#3969FF', count: ({ callCount }) => callCount },
    { name: '已领已投', color: '#68CA07', count: ({ voteCount }) => voteCount },
    { name: '已领未投', color: '#FFCB39', count: ({ joinNotVoteCount }) => joinNotVoteCount },
  ],
}

/**
 * The defaults replace undefined only, so a null time would pass through, whereas a null
 * `callCount` becomes 0 in the totals.
 */
const withNames = ({ workTime = 0, callTime = 0, visitResultList, ...row }: OperatorCallStats): CalledRow => ({
  ...row,
  totalCounts: [
    { name: '总次数', count: row.callCount ?? 0 },
    { name: '总工作时长', count: workTime },
    { name: '总通话时长', count: callTime },
  ],
  visitResultList: visitResultList ?? [],
})
