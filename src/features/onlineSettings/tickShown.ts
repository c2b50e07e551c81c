export const allTicked = (ticked: string[], shown: string[]) => shown.length > 0 && shown.every((code) => ticked.includes(code))

/** "全选" reaches only what a search shows, and so does taking it back. */
export const tickShown = (ticked: string[], shown: string[]) =>
  allTicked(ticked, shown) ? ticked.filter((code) => !shown.includes(code)) : [...new Set([...ticked, ...shown])]
