const isLimit = (limit: number | null | undefined) => Number(limit ?? -1) >= 0

/** Returns the text of a range, such as "1-3". The server sends -1 for "no limit". */
export const rangeText = (least: number | null | undefined, most: number | null | undefined, dash = '-') =>
  `${isLimit(least) ? least : 0}${dash}${isLimit(most) ? most : '不限'}`
