export const allTicked = (ticked: string[], shown: string[]) => shown.length > 0 && shown.every((code) => ticked.includes(code))

/** Ticks all entries that the search shows, or unticks them if all are ticked already. Hidden entries stay as they are. */
export const tickShown = (ticked: string[], shown: string[]) =>
  allTicked(ticked, shown) ? ticked.filter((code) => !shown.includes(code)) : [...new Set([...ticked, ...shown])]
