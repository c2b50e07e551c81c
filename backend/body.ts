import type { HonoRequest } from 'hono'
import { codeAsText } from './numberCodes'
import type { Fields } from './service'

/** What a call carries: a record, or the fields of a form with its files. */
export async function readBody(request: HonoRequest): Promise<Fields | null> {
  if (request.method === 'GET') return null
  if (/multipart|urlencoded/.test(request.header('content-type') ?? '')) return request.parseBody()
  const text = await request.text()
  try {
    return text ? JSON.parse(text, codeAsText) : null
  } catch {
    return { text }
  }
}

export const readQuery = (request: HonoRequest): Record<string, string> => JSON.parse(JSON.stringify(request.query()), codeAsText)

/** A form as it can be listed: of its files only name, type and size. */
export function fieldsOnly(body: Fields | null): Fields | null {
  if (!body || !Object.values(body).some((value) => value instanceof File)) return body
  const plain = ([key, value]: [string, unknown]) =>
    value instanceof File ? [key, { name: value.name, type: value.type, size: value.size }] : [key, value]
  return Object.fromEntries(Object.entries(body).map(plain))
}
