import { fetchFromBrowser, sendFromBrowser, statusOf } from './browser/http'
import type { Bodies, CallAnswer, SentCall } from './contract'
import { inTime } from './inTime'
import { readJson } from './readJson'
import { inShell } from './shell/bridge'

export interface HttpRequest {
  url: string
  method: 'GET' | 'POST' | 'PUT'
  /** Sent as JSON. */
  body?: unknown
  headers?: Record<string, string>
  /** In ms; 60000 when absent or 0. */
  timeout?: number
  /** Says when the answer isn't wanted any more. */
  signal?: AbortSignal
}

export interface HttpAnswer {
  statusCode: number
  /** Read as JSON where it is JSON. */
  data: unknown
}

/** What every operation here rejects with when no answer came: "request:fail timeout" and the like. */
export interface HttpFailure {
  errMsg: string
}

/** An answer that is read while it comes. */
export interface HttpStream {
  statusCode: number
  /** The next piece, undefined after the last one. */
  read(): Promise<Uint8Array | undefined>
  /** No more of it is wanted. */
  close(): void
}

export interface UploadRequest {
  url: string
  filePath: string
  /** The form's name for the file. */
  name: string
  fileName?: string
  formData?: Record<string, string>
  headers?: Record<string, string>
  timeout?: number
}

export interface DownloadRequest {
  url: string
  headers?: Record<string, string>
  timeout?: number
}

const defaultTimeout = 60000

/** Redirects are not followed, here and below; one that the browser hides is a 302 without a body. */
export async function httpRequest({ url, method, body, headers, timeout, signal }: HttpRequest): Promise<HttpAnswer> {
  const answer = await send('request', 'text', { url, method, headers, body: JSON.stringify(body), timeout, signal })
  return { statusCode: answer.statusCode, data: readJson(answer.body) }
}

/**
 * The phone's own HTTP hands over an answer only as a whole, so this one always comes through the web view: the service has to
 * allow that. `timeout` counts for each piece anew.
 */
export async function httpStream({ url, method, body, headers, timeout }: HttpRequest): Promise<HttpStream> {
  const patience = timeout || defaultTimeout
  const ending = createEnding()
  try {
    const answer = await inTime(
      fetchFromBrowser({ url, method, headers, body: JSON.stringify(body), signal: ending?.signal }),
      patience,
      () => ending?.abort(),
    )
    const reader = answer.body?.getReader()
    const close = () => void reader?.cancel().catch(() => undefined)
    return { statusCode: statusOf(answer), read: async () => reader && (await inTime(reader.read(), patience, close)).value, close }
  } catch (error) {
    throw failureOf('request', error)
  }
}

export async function uploadFile({
  url,
  filePath,
  name,
  fileName,
  formData = {},
  headers,
  timeout,
}: UploadRequest): Promise<{ statusCode: number; data: string }> {
  const { readFile } = await import('./readFile')
  const file = await readFile(filePath)
  const body = new FormData()
  Object.entries(formData).forEach(([key, value]) => body.append(key, value))
  body.append(name, file, fileName ?? name)
  const answer = await send('uploadFile', 'text', { url, method: 'POST', headers, body, timeout })
  return { statusCode: answer.statusCode, data: answer.body }
}

export async function downloadFile({ url, headers, timeout }: DownloadRequest): Promise<{ statusCode: number; tempFilePath: string }> {
  const { statusCode, body } = await send('downloadFile', 'blob', { url, method: 'GET', headers, timeout })
  return { statusCode, tempFilePath: URL.createObjectURL(body) }
}

async function send<Form extends keyof Bodies>(operation: string, form: Form, call: SentCall): Promise<CallAnswer<Form>> {
  const timeout = call.timeout || defaultTimeout
  const ending = createEnding()
  const end = () => ending?.abort()
  if (call.signal?.aborted) end()
  call.signal?.addEventListener('abort', end)
  try {
    const answer = inShell
      ? import('./shell/http').then(({ sendFromShell }) => sendFromShell(form, { ...call, timeout }))
      : sendFromBrowser(form, { ...call, signal: ending?.signal })
    // Left alone it would keep one of the few lines that a browser has for a server.
    return await inTime(answer, timeout, end)
  } catch (error) {
    throw failureOf(operation, error)
  } finally {
    call.signal?.removeEventListener('abort', end)
  }
}

const createEnding = () => ('AbortController' in window ? new AbortController() : undefined)

const failureOf = (operation: string, error: unknown): HttpFailure => ({
  errMsg: `${operation}:fail ${error instanceof Error ? error.message : String(error)}`,
})
