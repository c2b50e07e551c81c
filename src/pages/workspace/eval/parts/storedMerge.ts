import { shallowRef, watch } from 'vue'
import type { EvalResultRecord } from '@/common/api/evalResults'
import type { TidyEntry } from '@/features/inspection/flowKeys'
import { addStored, blankEntry, entryOf, type ResultEntry } from '@/features/inspection/resultRules'
import { mergeLines, withShownLines } from '@/mixins/saving/mergeLines'

/** Joins texts, each on a line of its own. Empty texts are left out. */
const inLines = (texts: string[]) => texts.filter(Boolean).join('\n')

/** Makes one result of several findings: all texts and photos, and the first degree that a finding has. */
export function joinedEntry(findings: TidyEntry[]): ResultEntry {
  const entries = findings.map(entryOf)
  return {
    ...blankEntry(),
    content: inLines(entries.map(({ content }) => content)),
    photos: entries.reduce<ResultEntry['photos']>((all, { photos }) => all.concat(photos), []),
    degreeCode: entries.find(({ degreeCode }) => degreeCode)?.degreeCode ?? '',
    degreeCount: entries.find(({ degreeCount }) => degreeCount)?.degreeCount ?? '',
  }
}

type Piece = [start: number, end: number]

/**
 * Returns where a piece of text is after the user has edited the text around it, or undefined if the edit may have changed the piece
 * itself.
 */
export function pieceAfter([start, end]: Piece, before: string, now: string): Piece | undefined {
  // Text fields drop all "\r" with the first edit.
  const plain = (text: string) => text.replace(/\r/g, '')
  if (before.includes('\r') && !now.includes('\r'))
    return pieceAfter([plain(before.slice(0, start)).length, plain(before.slice(0, end)).length], plain(before), now)
  const most = Math.min(before.length, now.length)
  let same = 0
  while (same < most && before[same] === now[same]) same++
  if (end <= same) return [start, end]
  let sameAtEnd = 0
  while (sameAtEnd < most - same && before[before.length - 1 - sameAtEnd] === now[now.length - 1 - sameAtEnd]) sameAtEnd++
  const moved = now.length - before.length
  return start >= before.length - sameAtEnd ? [start + moved, end + moved] : undefined
}

/** Removes a piece of text with its line break. */
function withoutPiece(text: string, [start, end]: Piece): string {
  if (start === end) return text
  const [above, below] = [text.slice(0, start), text.slice(end)]
  return (/^(\r?\n|$)/.test(below) ? above.replace(/\r?\n$/, '') : above) + below
}

type Values = Partial<Pick<ResultEntry, 'buttonValue' | 'scoreValue' | 'degreeCode' | 'degreeCount' | 'suffix'>>

/** Parts of the form that come from a stored result. */
interface Brought {
  text?: Piece
  photos: string[]
  files: string[]
  issueIds: string[]
  values: Values
  /** The stored result has a degree. */
  hasDegree?: boolean
  /** Values of the form before the merge. */
  earlier: Values
}

const urls = (list: { url: string }[]) => list.map(({ url }) => url)
const without = <Item>(list: Item[], known: Item[]) => list.filter((item) => !known.includes(item))

/**
 * Merges a stored result into the form; its documents only if `withFiles` is set. Returns the merged parts, or undefined if the result
 * has nothing to merge: neither text, photos nor documents. `known`: the part of the stored text that this form has had before. This
 * part isn't added again.
 */
export function mergeStored(entry: ResultEntry, stored: EvalResultRecord, withFiles: boolean, known?: string): Brought | undefined {
  const { files: storedFiles, issueIds: storedIssues, scoreValue, degreeCode, degreeCount, suffix } = entryOf(stored)
  const { content, photos } = entry
  const hasAny = addStored(entry, stored, (text, typed) => {
    if (known !== undefined) return mergeLines(typed, known, text)
    return text.startsWith(typed) ? text : inLines([typed, text])
  })
  if (!hasAny && !(withFiles && storedFiles.length)) return undefined

  const files = withFiles ? storedFiles.filter(({ url }) => !urls(entry.files).includes(url)) : []
  const issueIds = without(storedIssues, entry.issueIds)
  const values: Values = {
    scoreValue: scoreValue || entry.scoreValue,
    degreeCode: degreeCode || entry.degreeCode,
    degreeCount: degreeCount || entry.degreeCount,
    suffix: entry.suffix || suffix,
  }
  const earlier: Values = {
    scoreValue: entry.scoreValue,
    degreeCode: entry.degreeCode,
    degreeCount: entry.degreeCount,
    suffix: entry.suffix,
  }
  const lineBreak = /^(\r?\n)?/.exec(entry.content.slice(content.length))![0]
  entry.files = [...entry.files, ...files]
  entry.issueIds = [...entry.issueIds, ...issueIds]
  Object.assign(entry, values)
  return {
    text: known === undefined ? [content.length + lineBreak.length, entry.content.length] : undefined,
    photos: without(urls(entry.photos), urls(photos)),
    files: urls(files),
    issueIds,
    values,
    hasDegree: Boolean(degreeCode),
    earlier,
  }
}

/** Removes the merged parts from the form. Values that the user has changed since stay. */
export function takeOut(entry: ResultEntry, { text, photos, files, issueIds, values, earlier }: Brought): void {
  if (text) entry.content = withoutPiece(entry.content, text)
  entry.photos = entry.photos.filter(({ url }) => !photos.includes(url))
  entry.files = entry.files.filter(({ url }) => !files.includes(url))
  entry.issueIds = without(entry.issueIds, issueIds)
  for (const field of Object.keys(values) as (keyof Values)[]) {
    if (entry[field] === values[field]) Object.assign(entry, { [field]: earlier[field] })
  }
}

/** Keeps the merged parts of a stored result, so that they can be removed again. The user may edit the text around them. */
export function useBrought(entry: ResultEntry) {
  const brought = shallowRef<Brought>()
  watch(
    () => entry.content,
    (now, before) => {
      if (brought.value?.text) brought.value.text = pieceAfter(brought.value.text, before, now)
    },
    { flush: 'sync' },
  )

  /** Removes the merged parts. Returns whether there were any. */
  function takeBack(): boolean {
    const last = brought.value
    brought.value = undefined
    if (last) takeOut(entry, last)
    return Boolean(last)
  }

  /** By place and check item: the stored text that was merged last (`texts`), and the text that this form has sent (`sent`). */
  const texts = new Map<string, string>()
  const sent = new Map<string, string>()

  /**
   * Returns the part of the stored text that this form has had before, or undefined. Lines that the user has deleted or rewritten
   * aren't merged again.
   */
  function knownText(at: string, now: string): string | undefined {
    const own = sent.get(at)
    // The sent text may include the merged piece. The piece is then part of the user's own text, and `takeBack` leaves it in the form.
    if (own !== undefined && brought.value) brought.value.text = undefined
    const joined = brought.value?.text ? undefined : texts.get(at)
    sent.delete(at)
    if (now) texts.set(at, now)
    return own === undefined ? joined : withShownLines(joined, now, own, joined) || undefined
  }

  /**
   * Removes the merged parts when the user changes the place or the check item. Returns whether there were any. If the user later
   * chooses the old place and item again, their stored text is merged again, without the lines that the user had deleted.
   */
  function leave(at: string): boolean {
    const isWhole = Boolean(brought.value?.text)
    const hadAny = takeBack()
    if (isWhole) {
      texts.delete(at)
      if (sent.has(at)) sent.set(at, entry.content)
    } else if (texts.has(at)) texts.set(at, mergeLines(texts.get(at)!, entry.content, ''))
    return hadAny
  }

  return { brought, takeBack, knownText, noteSent: (at: string, text = '') => void sent.set(at, text), leave }
}
