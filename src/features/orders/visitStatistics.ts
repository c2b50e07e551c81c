/*
 * Loads the visit figures of operators and turns each entry into a row that serves both the chart
 * and the lists. `isVote` chooses the request, with its own parameter names, and later the field
 * from which `rowOf` reads the count of votes not cast. The bars then read the plain numbers of a
 * row.
 */
import { fetchVisitStatistics, type OperatorVisitStats } from '@/common/api/pollElectors'
import { fetchSurveyVisitStatistics } from '@/common/api/wjParticipants'
import type { OperatorFigures, OperatorStatistics } from './operatorStatistics'

interface VisitedRow extends OperatorFigures {
  visits: number
  votes: number
  notVoted: number
}

/**
 * Returns the statistics about visits of canvassers for a vote, or for a survey. A response without a list leaves the rows as they
 * were.
 */
export function visitStatistics(isVote: boolean): OperatorStatistics<VisitedRow> {
  // Kept between calls of `load`, separately for each call of `visitStatistics`. An empty list
  // from the server does replace the rows.
  let rows: VisitedRow[] = []
  return {
    async load({ superCode }, firstDay, lastDay) {
      // Widens the days to full days: the same day twice covers 00:00:00 to 23:59:59.
      const [start, end] = [`${firstDay} 00:00:00`, `${lastDay} 23:59:59`]
      const { data } = isVote
        ? await fetchVisitStatistics({ subjectCode: superCode, startVoteDate: start, endVoteDate: end })
        : await fetchSurveyVisitStatistics({ projectKey: superCode, startDate: start, endDate: end })
      rows = data?.map((stats) => rowOf(stats, isVote)) ?? rows
      return { data: rows }
    },
    bars: [
      { name: '总次数', color: '#3969FF', count: ({ visits }) => visits },
      { name: '已领已投+上门已投票', color: '#68CA07', count: ({ votes }) => votes },
      { name: '已领未投', color: '#FFCB39', count: ({ notVoted }) => notVoted },
    ],
  }
}

function rowOf(stats: OperatorVisitStats, isVote: boolean): VisitedRow {
  // Without the defaults, a missing `voteNum` or `goHouseVoteNum` would make their sum NaN. With 3
  // and 2, the bar shows 5, while `totalCounts` lists both separately.
  const { opCode, opName, visitNum = 0, voteNum = 0, goHouseVoteNum = 0 } = stats
  const notVoted = (isVote ? stats.notVoteNum : stats.noVoteNum) ?? 0
  return {
    opCode,
    opName,
    visits: visitNum,
    votes: voteNum + goHouseVoteNum,
    notVoted,
    totalCounts: [
      { name: '总次数', count: visitNum },
      { name: '已领已投', count: voteNum },
      { name: '上门已投票', count: goHouseVoteNum },
    ],
    visitResultList: [
      { name: '已领未投', count: notVoted },
      { name: '不领票', count: stats.noGetNum ?? 0 },
      { name: '没找到业主', count: stats.notFindNum ?? 0 },
      { name: '计划电话投票', count: stats.phoneNum ?? 0 },
      { name: '计划其他投票', count: stats.otherNum ?? 0 },
      { name: '非自住', count: stats.livedNum ?? 0 },
    ],
  }
}
