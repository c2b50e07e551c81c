import type { Share, Turnout } from './meeting'

const needed = 0.6667

/** Rounds to two decimals, as areas have. */
export const cents = (value: number) => Math.round(value * 100) / 100

/** Percentage with two decimals, as a number and as a text. */
export const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 10000) / 100 : 0)
export const percentText = (part: number, whole: number) => `${percent(part, whole).toFixed(2)}%`

/** Returns how much is missing from the two thirds that a meeting needs. */
export const missing = (part: number, whole: number) => Math.max(0, cents(Math.ceil(whole * needed) - part))

/** Splits the voters into four parts: not joined, joined without voting, voted, and voted but not counted yet. */
export const participation = ({ votes, totalVotes, area, totalArea, joined, uncounted }: Turnout): [Share, Share, Share, Share] => [
  { rights: totalVotes - votes - joined.rights, area: cents(totalArea - area - joined.area) },
  joined,
  { rights: votes - uncounted.rights, area: cents(area - uncounted.area) },
  uncounted,
]
