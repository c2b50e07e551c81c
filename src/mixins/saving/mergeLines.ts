type Text = string | null | undefined

/** What is compared: blanks at the ends of a line, "\r" and blank lines tell nothing. */
const wordsOf = (line: string) => line.trim()
const linesIn = (text: Text) => (text ?? '').split('\n').filter(wordsOf)

/** For each of `lines` which one of `earlier` it was, by the longest row of lines that both have. Undefined: a new one. */
function originsOf(lines: string[], earlier: string[]): (number | undefined)[] {
  const [now, before] = [lines, earlier].map((all) => all.map(wordsOf)) as [string[], string[]]
  const isSame = (place: number, old: number) => now[place] !== '' && now[place] === before[old]
  /** How many lines both have from these two places on. */
  const shared = Array.from({ length: now.length + 1 }, () => new Array<number>(before.length + 1).fill(0))
  for (let place = now.length - 1; place >= 0; place--)
    for (let old = before.length - 1; old >= 0; old--)
      shared[place]![old] = isSame(place, old)
        ? shared[place + 1]![old + 1]! + 1
        : Math.max(shared[place + 1]![old]!, shared[place]![old + 1]!)
  let old = 0
  return now.map((_, place) => {
    while (old < before.length && !isSame(place, old) && shared[place]![old + 1] === shared[place]![old]) old++
    return old < before.length && isSame(place, old) ? old++ : undefined
  })
}

/**
 * What the user has made of a text, with what others have done to it since: their new lines come in below the line that they
 * follow there, and those that they have deleted go. `anew`: the app has written it, and it owes nothing to what stood there.
 */
export function mergeLines(mine: Text, before: Text, now: Text, anew = false): string {
  const [known, stored] = [linesIn(before), linesIn(now)]
  const own = mine ? mine.split('\n') : []
  const [origins, storedOrigins] = [originsOf(own, known), originsOf(stored, known)]
  const isNew = (place: number) => origins[place] === undefined && Boolean(wordsOf(own[place]!))

  /** Where each known line stands in his text, or what he has written in its place, or else the line above it. */
  let last = -1
  const places = known.map((_, old) => {
    const place = origins.indexOf(old)
    if (place >= 0) return (last = place)
    if (anew) return own.length - 1
    const next = own.findIndex((line, after) => after > last && wordsOf(line))
    return next >= 0 && isNew(next) ? (last = next) : last
  })

  const added = new Map<number, string[]>()
  let above = -1
  /** Where he has written the same. Elsewhere, or below other words of each, it is another line. */
  function placeOfSame(line: string): number {
    const isSame = (at: number) => wordsOf(own[at]!) === wordsOf(line)
    if (anew) return own.findIndex((_, at) => isSame(at))
    for (let at = above + 1; at < own.length && origins[at] === undefined; at++) {
      if (isSame(at)) return at
      if (isNew(at) && added.has(above)) break
    }
    return -1
  }
  stored.forEach((line, place) => {
    const old = storedOrigins[place]
    const here = old !== undefined ? places[old]! : placeOfSame(line)
    if (old !== undefined || here >= 0) above = here
    else added.set(above, [...(added.get(above) ?? []), line.replace(/\r$/, '')])
  })
  const isGone = (place: number) => !anew && origins[place] !== undefined && !storedOrigins.includes(origins[place])
  return ([] as string[])
    .concat(added.get(-1) ?? [], ...own.map((line, place) => [...(isGone(place) ? [] : [line]), ...(added.get(place) ?? [])]))
    .join('\n')
}

/** What stood there `before`, with those lines of an edit that `now` shows, and without those that it has deleted there. */
export function withShownLines(before: Text, now: Text, typed: Text, from: Text): Text {
  const [known, stored, own, old] = [before, now, typed, from].map(linesIn) as [string[], string[], string[], string[]]
  const [ownOrigins, origins, typedOrigins] = [originsOf(own, old), originsOf(stored, known), originsOf(stored, own)]
  const isAdded = (place?: number): place is number => place !== undefined && ownOrigins[place] === undefined
  const deleted = old.filter((_, place) => !ownOrigins.includes(place)).map(wordsOf)
  const ownPlaces = originsOf(known, own)
  const shown: string[] = []
  let next = 0
  function keepWhile(isAbove: (place: number) => boolean) {
    for (; next < known.length && isAbove(next); next++) if (!deleted.includes(wordsOf(known[next]!))) shown.push(known[next]!)
  }
  stored.forEach((line, place) => {
    const [origin, typedPlace] = [origins[place], typedOrigins[place]]
    if (origin !== undefined) {
      keepWhile((above) => above < origin)
      next = origin + 1
      shown.push(line)
    } else if (isAdded(typedPlace)) {
      // What others have deleted there stays where it stood in his text.
      keepWhile((above) => !origins.includes(above) && (ownPlaces[above] ?? -1) < typedPlace)
      shown.push(line)
    }
  })
  keepWhile(() => true)
  const text = shown.join('\n')
  // Blank lines and blanks tell nothing: as long as no line has come or gone, it reads as it did.
  return [before, now].find((version) => sameLines(version, text)) ?? text
}

const sameLines = (one: Text, other: Text) => {
  const [lines, others] = [linesIn(one), linesIn(other)]
  return lines.length === others.length && lines.every((line, place) => wordsOf(line) === wordsOf(others[place]!))
}
