/** A star is 20 of 100 points. */
const pointsOfAStar = 20

/** Servers may write a score as text. */
export const starsOf = (score: number | string | null | undefined) => (Number(score) || 0) / pointsOfAStar
export const scoreOf = (stars: number) => Math.round(stars * pointsOfAStar)

/** One for each half star. */
const words = ['非常差', '很差', '差', '较差', '一般', '中等', '不错', '较好', '很好', '非常好']

/** None between two half stars, unless it `rounds`. */
export const wordOf = (stars: number, { rounds = false } = {}): string => words[(rounds ? Math.round(stars * 2) : stars * 2) - 1] ?? ''
