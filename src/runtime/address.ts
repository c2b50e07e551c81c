import type { PagePath } from '@/config/routes'

/** Values in a page's address, not escaped: the runtime escapes the values itself. */
export type AddressValues = Record<string, string | number | boolean | null | undefined>
export type PageQuery = Partial<Record<string, string>>

export interface PageAddress {
  /** Name of the page in the route table, without a leading "/". */
  route: string
  /** Route with the query as it stands in the address, not decoded. */
  fullPath: string
  query: PageQuery
}

export function buildAddress(path: string, values: AddressValues = {}): string {
  const pairs = Object.entries(values)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
  if (!pairs.length) return path
  return path + (path.includes('?') ? '&' : '?') + pairs.join('&')
}

/**
 * Makes the compiler accept an address that it can't check, for instance from a server, or with values at the end (`?id=3`). An
 * address that names no page is refused when it is opened.
 */
export const uncheckedAddress = (address: string) => address as PagePath

/** Decodes an address or a part of an address. Servers may send raw addresses: a text that can't be decoded stays as it is. */
export function unescapeText(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function cutAtFirst(text: string, mark: string): [string, string] {
  const position = text.indexOf(mark)
  return position < 0 ? [text, ''] : [text.slice(0, position), text.slice(position + mark.length)]
}

function readQuery(text: string): PageQuery {
  const query: PageQuery = {}
  for (const pair of text.split('&')) {
    if (!pair) continue
    const [key, value] = cutAtFirst(pair, '=')
    query[unescapeText(key)] = unescapeText(value)
  }
  return query
}

/**
 * Reads an address. An address with a leading "/" counts from the app's root, any other address from the folder of the page
 * `openedFrom`.
 */
export function readAddress(address: string, openedFrom = ''): PageAddress {
  const [path, queryText] = cutAtFirst(address, '?')
  const steps = path.startsWith('/') ? [] : openedFrom.split('/').slice(0, -1)
  for (const step of path.split('/')) {
    if (step === '..') steps.pop()
    else if (step && step !== '.') steps.push(step)
  }
  const route = steps.join('/')
  return { route, fullPath: queryText ? `${route}?${queryText}` : route, query: readQuery(queryText) }
}
