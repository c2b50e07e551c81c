import type { HonoRequest } from 'hono'
import { codeAsText } from './numberCodes'
import type { Fields } from './service'

/** Returns the body of a call: a record, or the fields and files of a form. Returns null if the call has no body. */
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

/** Returns the body of a call as `/_backend/requests` lists it: files only with name, type and size. */
export function fieldsOnly(body: Fields | null): Fields | null {
  if (!body || !Object.values(body).some((value) => value instanceof File)) return body
  const plain = ([key, value]: [string, unknown]) =>
    value instanceof File ? [key, { name: value.name, type: value.type, size: value.size }] : [key, value]
  return Object.fromEntries(Object.entries(body).map(plain))
}
