import type { StatusWord } from './statusWords'
import { flatten, isRecord, textOf } from './storedText'

// Only what calls for something is marked: 3 is to be put right, 4 has to be looked at again.

export interface StatusTag {
  status: StatusWord
  /** In place of the usual word. */
  text?: string
}

const words: Record<number, StatusWord> = { 3: 'rectify', 4: 'review' }

const codeOf = (status: unknown) => Number(isRecord(status) ? (status.status ?? status.value ?? status.code ?? status.id) : textOf(status))
/** One value stands for a list of it. */
const listFrom = (value: unknown): unknown[] => (Array.isArray(value) ? value : textOf(value) === '' ? [] : [value])

/** How something stands now, each state once. */
export function resultTags(statuses: unknown): StatusTag[] {
  const codes = listFrom(statuses).map(codeOf)
  const tags: StatusTag[] = [{ status: 'rectify' }, { status: 'review', text: '待复查' }]
  return tags.filter(({ status }) => codes.some((code) => words[code] === status))
}

/** What was found in a visit, in the server's own words where it has some. */
export const recordTags = (statuses: unknown, texts: unknown): StatusTag[] =>
  flatten(
    listFrom(statuses).map((status, place): StatusTag[] => {
      const word = words[codeOf(status)]
      return word ? [{ status: word, text: textOf(listFrom(texts)[place]) || undefined }] : []
    }),
  )

/** The same from words alone; a number among them is a code. */
export const tagsOfTexts = (texts: unknown): StatusTag[] =>
  flatten(
    listFrom(texts).map((entry): StatusTag[] => {
      const text = textOf(entry).trim()
      if (words[Number(text)]) return [{ status: words[Number(text)] }]
      if (text.includes('需整改')) return [{ status: 'rectify', text }]
      return /待复[检查]/.test(text) ? [{ status: 'review', text }] : []
    }),
  )
