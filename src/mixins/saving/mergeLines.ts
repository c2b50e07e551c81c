type Text = string | null | undefined

/** Returns a line as it is compared: without "\r" and without blanks at its ends. Blank lines don't count. */
const wordsOf = (line: string) => line.trim()
const linesIn = (text: Text) => (text ?? '').split('\n').filter(wordsOf)

/** Returns for each line its position in `earlier`, by the longest common subsequence. Undefined: a new or blank line. */
function originsOf(lines: string[], earlier: string[]): (number | undefined)[] {
  const [now, before] = [lines, earlier].map((all) => all.map(wordsOf)) as [string[], string[]]
  const isSame = (place: number, old: number) => now[place] !== '' && now[place] === before[old]
  /** Length of the longest common subsequence from these two positions on. */
  const shared = Array.from({ length: now.length + 1 }, () => new Array<number>(before.length + 1).fill(0))
  for (let place = now.length - 1; place >= 0; place--)
    for (let old = before.length - 1; old >= 0; old--)
      shared[place][old] = isSame(place, old) ? shared[place + 1][old + 1] + 1 : Math.max(shared[place + 1][old], shared[place][old + 1])
  let old = 0
  return now.map((_, place) => {
    while (old < before.length && !isSame(place, old) && shared[place][old + 1] === shared[place][old]) old++
    return old < before.length && isSame(place, old) ? old++ : undefined
  })
}

/**
 * Merges a text that this user has edited with the edits of colleagues. New lines of colleagues are added below the same line as on
 * the server, and lines that colleagues have deleted are removed. `anew`: the app has written the text anew, so all its lines stay,
 * and no deleted line comes back.
 */
export function mergeLines(mine: Text, base: Text, theirs: Text, anew = false): string {
  const [baseLines, theirLines] = [linesIn(base), linesIn(theirs)]
  const myLines = mine ? mine.split('\n') : []
  const [myOrigins, theirOrigins] = [originsOf(myLines, baseLines), originsOf(theirLines, baseLines)]
  const isNew = (place: number) => myOrigins[place] === undefined && Boolean(wordsOf(myLines[place]))

  let last = -1
  /**
   * Places of the base lines in `mine`. A rewritten line has the place of its new version, a deleted line the place of the line above.
   * With `anew`, lines that are missing in `mine` have the place of its last line.
   */
  const places = baseLines.map((_, old) => {
    const place = myOrigins.indexOf(old)
    if (place >= 0) return (last = place)
    if (anew) return myLines.length - 1
    const next = myLines.findIndex((line, after) => after > last && wordsOf(line))
    return next >= 0 && isNew(next) ? (last = next) : last
  })

  const added = new Map<number, string[]>()
  let above = -1
  /**
   * Returns the position at which this user has added the same line as a colleague, or -1. Only the user's new lines at the same place
   * in the text are compared. If the colleague has already added a different line there, only the first of the user's lines is
   * compared. With `anew`, all lines are compared.
   */
  function placeOfSame(line: string): number {
    const isSame = (at: number) => wordsOf(myLines[at]) === wordsOf(line)
    if (anew) return myLines.findIndex((_, at) => isSame(at))
    for (let at = above + 1; at < myLines.length && myOrigins[at] === undefined; at++) {
      if (isSame(at)) return at
      if (isNew(at) && added.has(above)) break
    }
    return -1
  }
  theirLines.forEach((line, place) => {
    const old = theirOrigins[place]
    const here = old !== undefined ? places[old] : placeOfSame(line)
    if (old !== undefined || here >= 0) above = here
    else added.set(above, [...(added.get(above) ?? []), line.replace(/\r$/, '')])
  })
  const isGone = (place: number) => !anew && myOrigins[place] !== undefined && !theirOrigins.includes(myOrigins[place])
  return ([] as string[])
    .concat(added.get(-1) ?? [], ...myLines.map((line, place) => [...(isGone(place) ? [] : [line]), ...(added.get(place) ?? [])]))
    .join('\n')
}

/**
 * Returns the base with those changes of a pending edit that have reached the server: lines that the edit has added are in if `theirs`
 * shows them, and lines that the edit has deleted are out if `theirs` lacks them. `from`: the text before the pending edit; `typed`: the
 * text after the edit.
 */
export function withShownLines(base: Text, theirs: Text, typed: Text, from: Text): Text {
  const [baseLines, theirLines, typedLines, fromLines] = [base, theirs, typed, from].map(linesIn) as [
    string[],
    string[],
    string[],
    string[],
  ]
  const [editOrigins, origins, typedOrigins] = [
    originsOf(typedLines, fromLines),
    originsOf(theirLines, baseLines),
    originsOf(theirLines, typedLines),
  ]
  const isAdded = (place?: number): place is number => place !== undefined && editOrigins[place] === undefined
  const deleted = fromLines.filter((_, place) => !editOrigins.includes(place)).map(wordsOf)
  const typedPlaces = originsOf(baseLines, typedLines)
  const shown: string[] = []
  let next = 0
  function keepWhile(isAbove: (place: number) => boolean) {
    for (; next < baseLines.length && isAbove(next); next++) if (!deleted.includes(wordsOf(baseLines[next]))) shown.push(baseLines[next])
  }
  theirLines.forEach((line, place) => {
    const [origin, typedPlace] = [origins[place], typedOrigins[place]]
    if (origin !== undefined) {
      keepWhile((above) => above < origin)
      next = origin + 1
      shown.push(line)
    } else if (isAdded(typedPlace)) {
      // Lines that colleagues have deleted keep the place that they had in the user's text.
      keepWhile((above) => !origins.includes(above) && (typedPlaces[above] ?? -1) < typedPlace)
      shown.push(line)
    }
  })
  keepWhile(() => true)
  const text = shown.join('\n')
  // If the result differs from the base or from `theirs` only in blanks and blank lines, that version is returned exactly as it was.
  return [base, theirs].find((version) => sameLines(version, text)) ?? text
}

const sameLines = (one: Text, other: Text) => {
  const [lines, others] = [linesIn(one), linesIn(other)]
  return lines.length === others.length && lines.every((line, place) => wordsOf(line) === wordsOf(others[place]))
}
