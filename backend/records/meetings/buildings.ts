/*
 * Spreads the first turnout entry of a meeting over buildings of about a hundred voters.
 * `participation` gives the parts, `shareOut` splits each part without losing a vote to rounding,
 * and `rowOf` turns the counts into a line. The voters and votes of the building lines therefore
 * add up to those in the last line.
 */
import type { BuildJoinReportRow } from '@/common/api/pollResults'
import { shareOut } from './counts'
import type { Meeting } from './meeting'
import { participation, percent } from './rates'

const householdsInBuilding = 100
/**
 * Each group gets a run of neighbouring buildings: of 16, places 0 to 5 fall to the first group, 6
 * to 10 to the second and 11 to 15 to the third.
 */
const groups = ['南苑组团', '北苑组团', '滨河组团']

/** Returns the turnout of each building, and of all buildings together in a last line without a group. */
export function buildingRows({ turnout: [range] }: Meeting): BuildJoinReportRow[] {
  // 1509 voters make 16 buildings of 94 or 95 each. Without voters only the total line is left.
  const count = Math.ceil(range.totalVotes / householdsInBuilding)
  const places = Array.from({ length: count }, (_, index) => index)
  const even = places.map(() => 1)
  // The turnout of a building differs from the average by up to a tenth.
  const uneven = places.map((place) => 20 + ((place * 7) % 5))
  // The first part, voters who haven't joined, is skipped because `rowOf` computes it as the
  // remainder. For 880 votes of 1509 that is 1509 - 44 - 836 - 44 = 585.
  const [, joined, voted, waiting] = participation(range).map(({ rights }) => rights)
  const totals = shareOut(range.totalVotes, even)
  const [joinNotVote, vote, voteNotOpen] = [shareOut(joined, even), shareOut(voted, uneven), shareOut(waiting, even)]
  const rowOf = (total: number, joinNotVoteCount: number, voteCount: number, voteNotOpenCount: number) => ({
    total,
    joinNotVoteCount,
    voteCount,
    voteNotOpenCount,
    unJoinCount: total - joinNotVoteCount - voteCount - voteNotOpenCount,
    votePercent: percent(voteCount + voteNotOpenCount, total),
    unSelfLiveCount: Math.round(total * 0.12),
    phoneErrorCount: Math.round(total * 0.03),
  })
  return [
    ...places.map((place) => ({
      groupName: groups[Math.floor((place * groups.length) / count)],
      buildName: `${place + 1}幢`,
      unitName: '1单元',
      ...rowOf(totals[place], joinNotVote[place], vote[place], voteNotOpen[place]),
    })),
    { buildName: '合计', unitName: '', ...rowOf(range.totalVotes, joined, voted, waiting) },
  ]
}
