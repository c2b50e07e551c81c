import { parseJson } from '@/common/utils/parseJson'

// Reads loosely typed data: servers send numbers as texts, lists and records also as JSON text, and may leave out any member.

export type Members = Record<string, unknown>

export const isRecord = (value: unknown): value is Members => typeof value === 'object' && value !== null && !Array.isArray(value)
export const listOf = <Entry>(value: Entry[] | null | undefined | unknown): Entry[] => (Array.isArray(value) ? value : [])
export const recordsIn = (list: unknown): Members[] => listOf<unknown>(list).filter(isRecord)
export const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value))

export const flatten = <Entry>(lists: Entry[][]): Entry[] => ([] as Entry[]).concat(...lists)

/** Returns the first truthy value among these members of a record. */
export const firstSet = (record: Members, names: string[]) => names.map((name) => record[name]).find(Boolean)

/** Parses a text that begins like JSON. All other values, and invalid JSON, are returned unchanged. */
export function tryParseJsonString(value: unknown, starts = '[{"'): unknown {
  if (typeof value !== 'string') return value
  const text = value.trim()
  return text && starts.includes(text[0]) ? (parseJson(text) ?? value) : value
}

/** Returns the texts between commas, without blanks around them. */
export const splitTexts = (text: string) =>
  text
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean)

/**
 * Returns a number from the server's settings. An empty text and null count as 0; for a limit that may be left open use `limitOf`.
 */
export function settingOf(value: unknown): number | undefined {
  const number = value === undefined ? NaN : Number(value)
  return Number.isNaN(number) ? undefined : number
}

/**
 * Works like `settingOf`, for a member of a record. The request client has turned null into undefined, so a member that is present but
 * undefined counts as null.
 */
export const settingIn = (record: Members, name: string) => (name in record ? settingOf(record[name] ?? null) : undefined)

/** Returns a limit from the server's settings. Null and an empty text mean no limit. */
export const limitOf = (value: unknown) => (textOf(value).trim() ? settingOf(value) : undefined)
