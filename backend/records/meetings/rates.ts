import type { Turnout } from './meeting'

const needed = 0.6667

/** With two decimals, as a number and in words. */
export const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 10000) / 100 : 0)
export const percentText = (part: number, whole: number) => `${percent(part, whole).toFixed(2)}%`

/** How much is missing from the two thirds that a meeting needs. */
export const missing = (part: number, whole: number) => Math.max(0, Math.ceil(whole * needed) - part)

/** Persons with a right to vote, and their area in m². */
export interface Share {
  rights: number
  area: number
}

/** Who has not come, has come without voting, has voted, and has voted without being counted yet. */
export function participation({ votes, totalVotes, area, totalArea }: Turnout): [Share, Share, Share, Share] {
  const joined = { rights: few(votes, totalVotes - votes), area: few(area, totalArea - area) }
  const uncounted = { rights: few(votes, votes), area: few(area, area) }
  return [
    { rights: totalVotes - votes - joined.rights, area: totalArea - area - joined.area },
    joined,
    { rights: votes - uncounted.rights, area: area - uncounted.area },
    uncounted,
  ]
}

/** Some of the rest, and nobody as long as nobody has voted. */
const few = (votes: number, rest: number) => Math.min(Math.round(votes / 20), rest)
