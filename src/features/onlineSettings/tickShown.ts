export const allTicked = (ticked: string[], shown: string[]) => shown.length > 0 && shown.every((code) => ticked.includes(code))

/** Ticks the entries in `shown`, or unticks these entries if all of them are ticked already. Other entries stay as they are. */
export const tickShown = (ticked: string[], shown: string[]) =>
  allTicked(ticked, shown) ? ticked.filter((code) => !shown.includes(code)) : [...new Set([...ticked, ...shown])]
