import type { ResultChannel, ResultKind, ResultTally } from '@/common/api/pollResults'
import type { Turnout } from './meeting'
import { cents, participation } from './rates'

/** Votes on an option, by the channel on which they came and by their kind. */
export type Counts = Record<ResultChannel, Record<ResultKind, ResultTally>>

/** Returns votes for demo records. Of the voters who decide option by option, about `liking` per cent agree. */
export function demoCounts(range: Turnout, liking: number): Counts {
  const [, issued] = participation(range)
  const areaOfVote = range.votes && range.area / range.votes
  const tallies = (votes: number, { approval = liking, size = 1, noRecycle = 0 }) => {
    const counts = Object.entries({ ...votesByKind(votes, approval), noRecycle })
    return Object.fromEntries(counts.map(([kind, count]) => [kind, { count, area: cents(count * areaOfVote * size) }])) as Counts['online']
  }
  const [online, offline, voice, sms, yzk] = shareOut(range.votes, [62, 26, 8, 3, 1])
  return {
    online: tallies(online, { size: 0.96 }),
    // Larger flats and less approval, so that the shares of persons and of area differ.
    offline: tallies(offline, { size: 1.09, approval: liking * 0.9, noRecycle: issued.rights }),
    voice: tallies(voice, {}),
    sms: tallies(sms, {}),
    yzk: tallies(yzk, {}),
  }
}

function votesByKind(votes: number, liking: number) {
  const [chosen, allNoSelect, most, noMost] = shareOut(votes, [85, 4, 9, 2])
  const others = [10, 6, 3, 1].map((share) => ((100 - liking) * share) / 20)
  const [agree, disagree, abandon, noSelect, invalid] = shareOut(chosen, [liking, ...others])
  return { agree, disagree, abandon, noSelect, invalid, allNoSelect, most, noMost }
}

/** Splits the total into whole numbers in these proportions. */
export function shareOut(total: number, shares: number[]): number[] {
  const whole = shares.reduce((sum, share) => sum + share, 0)
  let passed = 0
  return shares.map((share) => {
    const before = Math.round((total * passed) / whole)
    passed += share
    return Math.round((total * passed) / whole) - before
  })
}
