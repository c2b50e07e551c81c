import { parseJson } from '@/common/utils/parseJson'

// Servers send numbers as texts, lists and records also as JSON text, and leave out what they like.

export type Members = Record<string, unknown>

export const isRecord = (value: unknown): value is Members => typeof value === 'object' && value !== null && !Array.isArray(value)
export const listOf = <Entry>(value: Entry[] | null | undefined | unknown): Entry[] => (Array.isArray(value) ? value : [])
export const recordsIn = (list: unknown): Members[] => listOf<unknown>(list).filter(isRecord)
export const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value))

export const flatten = <Entry>(lists: Entry[][]): Entry[] => ([] as Entry[]).concat(...lists)

/** What the first of these members holds that says anything. */
export const firstSet = (record: Members, names: string[]) => names.map((name) => record[name]).find(Boolean)

/** The value of a text that begins like JSON and is some; any other value as it came. */
export function tryParseJsonString(value: unknown, starts = '[{"'): unknown {
  if (typeof value !== 'string') return value
  const text = value.trim()
  return text && starts.includes(text[0]) ? (parseJson(text) ?? value) : value
}

/** Texts parted by commas. */
export const splitTexts = (text: string) =>
  text
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean)

/**
 * A number that the server has set. Here an empty text and null are 0, as they are for the server; for a limit that may
 * be left open take `limitOf`.
 */
export function settingOf(value: unknown): number | undefined {
  const number = value === undefined ? NaN : Number(value)
  return Number.isNaN(number) ? undefined : number
}

/** The same for a member of a record: where only its key has come, it was null. */
export const settingIn = (record: Members, name: string) => (name in record ? settingOf(record[name] ?? null) : undefined)

/** Null and an empty text set no limit. */
export const limitOf = (value: unknown) => (textOf(value).trim() ? settingOf(value) : undefined)
