import type { StatusWord } from './statusWords'
import { flatten, isRecord, textOf } from './storedText'

// Creates tags for states that need an action: 3 must be put right, 4 must be checked again. Other states have no tag.

export interface StatusTag {
  status: StatusWord
  /** Text of the tag, in place of the usual text for its status. */
  text?: string
}

const words: Record<number, StatusWord> = { 3: 'rectify', 4: 'review' }

const codeOf = (status: unknown) => Number(isRecord(status) ? (status.status ?? status.value ?? status.code ?? status.id) : textOf(status))
/** Returns a list, also for a single value. */
const listFrom = (value: unknown): unknown[] => (Array.isArray(value) ? value : textOf(value) === '' ? [] : [value])

/** Returns the tags of the present results, each state once. */
export function resultTags(statuses: unknown): StatusTag[] {
  const codes = listFrom(statuses).map(codeOf)
  const tags: StatusTag[] = [{ status: 'rectify' }, { status: 'review', text: '待复查' }]
  return tags.filter(({ status }) => codes.some((code) => words[code] === status))
}

/** Returns the tags of a visit, with the server's own texts if there are any. */
export const recordTags = (statuses: unknown, texts: unknown): StatusTag[] =>
  flatten(
    listFrom(statuses).map((status, place): StatusTag[] => {
      const word = words[codeOf(status)]
      return word ? [{ status: word, text: textOf(listFrom(texts)[place]) || undefined }] : []
    }),
  )

/** Returns the tags of a visit that has only texts. A number among the texts is the code of a state. */
export const tagsOfTexts = (texts: unknown): StatusTag[] =>
  flatten(
    listFrom(texts).map((entry): StatusTag[] => {
      const text = textOf(entry).trim()
      if (words[Number(text)]) return [{ status: words[Number(text)] }]
      if (text.includes('需整改')) return [{ status: 'rectify', text }]
      return /待复[检查]/.test(text) ? [{ status: 'review', text }] : []
    }),
  )
