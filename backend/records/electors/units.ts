/*
 * Summarises the turnout of a meeting by unit. Voters are grouped by the unit in their address
 * path, and the same counting function then serves each group and the closing total, so the
 * columns can't differ in meaning. The total is counted from all voters, not added up from the
 * rows.
 */
import type { BuildJoinReportRow } from '@/common/api/pollResults'
import { addresses } from '../communities/addresses'
import type { Meeting } from '../meetings/meeting'
import { percent } from '../meetings/rates'
import { isLetOut, votersIn, wrongPhones, type Voter } from './voters'
import { joinStatusOf } from './voteCounts'

/** Returns the turnout of each unit, then of all units together; undefined unless all voters of the meeting are known here. */
export function unitRows({ code, turnout: [{ totalVotes }] }: Meeting): BuildJoinReportRow[] | undefined {
  const voters = votersIn(code)
  // With an incomplete list of voters, the rows would contradict the meeting's own total.
  if (voters.length !== totalVotes) return undefined
  // A Map keeps insertion order, so units appear in the order in which their first voter comes.
  const units = new Map<number, Voter[]>()
  for (const voter of voters) {
    const unit = voter.elector.household.path[3]
    units.set(unit, [...(units.get(unit) ?? []), voter])
  }
  return [
    ...[...units].map(([unit, inUnit]) => ({ ...namesOf(unit), ...countsOf(inUnit) })),
    { buildName: '合计', unitName: '', ...countsOf(voters) },
  ]
}

function namesOf(unitId: number) {
  const { path } = addresses.find(({ addrId }) => addrId === unitId)!
  // The first id of the path is skipped; the next three are group, building and unit. Each must
  // exist in `addresses`, or reading its name throws.
  const [groupName, buildName, unitName] = path.slice(1).map((id) => addresses.find(({ addrId }) => addrId === id)!.singleName)
  return { groupName, buildName: buildName!, unitName: unitName! }
}

function countsOf(voters: Voter[]) {
  const states = voters.map(({ tickets }) => joinStatusOf(tickets))
  // The names follow join statuses 1 to 4 in order, so changing the order of either list mixes up
  // the columns.
  const [unJoinCount, joinNotVoteCount, voteCount, voteNotOpenCount] = [1, 2, 3, 4].map(
    (state) => states.filter((other) => other === state).length,
  ) as [number, number, number, number]
  // Votes that aren't counted yet still raise the turnout: five voters with status 3 and one with
  // status 4 out of ten give percent(6, 10).
  return {
    total: voters.length,
    unJoinCount,
    joinNotVoteCount,
    voteCount,
    voteNotOpenCount,
    votePercent: percent(voteCount + voteNotOpenCount, voters.length),
    unSelfLiveCount: voters.filter(isLetOut).length,
    phoneErrorCount: voters.filter((voter) => wrongPhones(voter).length).length,
  }
}
