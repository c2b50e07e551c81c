import type { HttpOptions, HttpResponse } from '@capacitor/core'
import type { Bodies, CallAnswer, SentCall } from '../contract'
import { fromBase64, toBase64 } from '../fileContent'
import { sortFields } from '../sortFields'
import { shellHasPlugin, shellIsIos } from './bridge'
import { Http, HttpOnce } from './plugins'

/** Sends a request by the phone's own HTTP, which has no cross-origin rules and needn't follow redirects. */
export async function sendFromShell<Form extends keyof Bodies>(
  form: Form,
  { url, method, headers = {}, body, timeout, signal }: SentCall,
): Promise<CallAnswer<Form>> {
  const options: HttpOptions = {
    url,
    method,
    // Otherwise an iPhone may respond from its cache, which compares only the address, not the user.
    headers: method === 'GET' ? { ...headers, 'Cache-Control': 'no-cache' } : headers,
    connectTimeout: timeout,
    readTimeout: timeout,
    disableRedirects: true,
    responseType: form,
  }
  if (body instanceof FormData) {
    options.data = await Promise.all(Array.from(body.entries(), toPart))
    options.dataType = 'formData'
    options.headers = { ...headers, 'Content-Type': `multipart/form-data; boundary=----part${Date.now()}` }
  } else {
    options.data = body
  }
  // With Capacitor's plugin, Android repeats a request whose connection breaks, and the server would store a new record twice. Loads and
  // files use that plugin all the same: they may arrive twice, and an open connection saves time.
  const isLoad = method === 'GET' || signal !== undefined
  const http = !isLoad && !(body instanceof FormData) && shellHasPlugin('HttpOnce') ? HttpOnce : Http
  const answer = await http.request(options)
  const text = textOf(answer)
  return { statusCode: answer.status, body: (form === 'text' ? text : toBlob(text)) as Bodies[Form] }
}

function textOf({ data, headers }: HttpResponse): string {
  // For an empty body that is labelled as JSON, an iPhone returns the text of a parse error.
  if (headers?.['content-length'] === '0') return ''
  // An iPhone omits a body that isn't UTF-8, such as a gateway's page. An empty text in its place would read as a success.
  if (data === undefined) return 'unreadable'
  // JSON arrives parsed, even if a text was requested.
  return typeof data === 'string' ? data : JSON.stringify(data ?? '', shellIsIos() ? inOrder : undefined)
}

/**
 * Replacer for `JSON.stringify` that sorts the fields of each record. An iPhone hands on the fields in another order every time, but the
 * app compares records as texts.
 */
const inOrder = (_key: string, value: unknown) => (typeof value === 'object' && value && !Array.isArray(value) ? sortFields(value) : value)

// Converts a field of a form for the phone's HTTP plugin, which takes files as Base64.
async function toPart([key, value]: [string, FormDataEntryValue]) {
  if (typeof value === 'string') return { key, value, type: 'string' }
  return { key, value: await toBase64(value), type: 'base64File', contentType: value.type, fileName: value.name }
}

/** Converts a body to a Blob. Files arrive as Base64, but error messages may arrive as plain text. */
function toBlob(text: string): Blob {
  try {
    return fromBase64(text)
  } catch {
    return new Blob([text])
  }
}
