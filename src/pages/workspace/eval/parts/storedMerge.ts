import { shallowRef, watch } from 'vue'
import type { EvalResultRecord } from '@/common/api/evalResults'
import type { TidyEntry } from '@/features/inspection/flowKeys'
import { addStored, blankEntry, entryOf, type ResultEntry } from '@/features/inspection/resultRules'
import { mergeLines, withShownLines } from '@/mixins/saving/mergeLines'

/** One result made of several findings: all that they say and show, and the first degree that one names. */
export function joinedEntry(findings: TidyEntry[]): ResultEntry {
  const entries = findings.map(entryOf)
  return {
    ...blankEntry(),
    content: entries.map(({ content }) => content).join(''),
    photos: entries.reduce<ResultEntry['photos']>((all, { photos }) => all.concat(photos), []),
    degreeCode: entries.find(({ degreeCode }) => degreeCode)?.degreeCode ?? '',
    degreeCount: entries.find(({ degreeCount }) => degreeCount)?.degreeCount ?? '',
  }
}

/** A part of a text: where it starts and ends. */
export type Piece = [start: number, end: number]

/** Where a piece stands after one edit of its text; undefined: the edit has changed it. */
export function pieceAfter([start, end]: Piece, before: string, now: string): Piece | undefined {
  // Fields drop the "\r" of a text with its first edit.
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

type Values = Partial<Pick<ResultEntry, 'buttonValue' | 'scoreValue' | 'degreeCode' | 'degreeCount' | 'suffix'>>

/** What a stored result has brought into a form. */
export interface Brought {
  text?: Piece
  photos: string[]
  files: string[]
  issueIds: string[]
  values: Values
  /** What stood there before. */
  earlier: Values
}

const urls = (list: { url: string }[]) => list.map(({ url }) => url)
const without = <Item>(list: Item[], known: Item[]) => list.filter((item) => !known.includes(item))

/**
 * Adds a stored result to what is being entered. Undefined: there was neither text, photo nor document. `known`: its text as it has
 * joined before, where that was changed here since.
 */
export function mergeStored(entry: ResultEntry, stored: EvalResultRecord, withFiles: boolean, known?: string): Brought | undefined {
  const { files: storedFiles, issueIds: storedIssues, scoreValue, degreeCode, degreeCount, suffix } = entryOf(stored)
  const { content, photos } = entry
  const hasAny = addStored(entry, stored, (text, typed) => {
    if (known !== undefined) return mergeLines(typed, known, text)
    return text.startsWith(typed) ? text : typed + text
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
  entry.files = [...entry.files, ...files]
  entry.issueIds = [...entry.issueIds, ...issueIds]
  Object.assign(entry, values)
  return {
    text: known === undefined ? [content.length, entry.content.length] : undefined,
    photos: without(urls(entry.photos), urls(photos)),
    files: urls(files),
    issueIds,
    values,
    earlier,
  }
}

/** Takes out again what has come that way. What was changed since stays. */
export function takeOut(entry: ResultEntry, { text, photos, files, issueIds, values, earlier }: Brought): void {
  if (text) entry.content = entry.content.slice(0, text[0]) + entry.content.slice(text[1])
  entry.photos = entry.photos.filter(({ url }) => !photos.includes(url))
  entry.files = entry.files.filter(({ url }) => !files.includes(url))
  entry.issueIds = without(entry.issueIds, issueIds)
  for (const field of Object.keys(values) as (keyof Values)[]) {
    if (entry[field] === values[field]) Object.assign(entry, { [field]: earlier[field] })
  }
}

/** Keeps what a stored result has brought, until that is taken out again. The user may go on typing around it. */
export function useBrought(entry: ResultEntry) {
  const brought = shallowRef<Brought>()
  watch(
    () => entry.content,
    (now, before) => {
      if (brought.value?.text) brought.value.text = pieceAfter(brought.value.text, before, now)
    },
    { flush: 'sync' },
  )

  /** Answers whether there was any. */
  function takeBack(): boolean {
    const last = brought.value
    brought.value = undefined
    if (last) takeOut(entry, last)
    return Boolean(last)
  }

  /** By place and item, the text that has joined the form, and what was sent from there. */
  const texts = new Map<string, string>()
  const sent = new Map<string, string>()

  /** What the form has had already of the text that is there now: who has shortened or rewritten it isn't overruled. */
  function knownText(at: string, now: string): string | undefined {
    const own = sent.get(at)
    // What was sent may be a part of it.
    if (own !== undefined && brought.value) brought.value.text = undefined
    const joined = brought.value?.text ? undefined : texts.get(at)
    sent.delete(at)
    if (now) texts.set(at, now)
    return own === undefined ? joined : withShownLines(joined, now, own, joined) || undefined
  }

  /** For another place or item. Where one returns, only what was taken out there stays out. */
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
