/** Points of one star. The full score has 100 points. */
const pointsOfAStar = 20

/** Returns a score in stars. The server may send the score as text. */
export const starsOf = (score: number | string | null | undefined) => (Number(score) || 0) / pointsOfAStar
export const scoreOf = (stars: number) => Math.round(stars * pointsOfAStar)

/** Texts of the ratings, one for each half star. */
const words = ['非常差', '很差', '差', '较差', '一般', '中等', '不错', '较好', '很好', '非常好']

/** Returns the text of a rating; empty between two half stars, unless `rounds` is set. */
export const wordOf = (stars: number, { rounds = false } = {}): string => words[(rounds ? Math.round(stars * 2) : stars * 2) - 1] ?? ''
