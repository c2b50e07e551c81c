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
  /**
   * Ends an `httpRequest` when its response isn't needed any more. Only for loads: a phone package can't end the request, but lets
   * Android repeat it.
   */
  signal?: AbortSignal
}

export interface HttpAnswer {
  statusCode: number
  /** Parsed body if the body is JSON; otherwise its text. */
  data: unknown
}

/** Rejection of a request that gets no response: "request:fail timeout" and the like. */
interface HttpFailure {
  errMsg: string
}

/** A response that is read while it arrives. */
export interface HttpStream {
  statusCode: number
  /** Returns the next piece; undefined after the last piece. */
  read(): Promise<Uint8Array | undefined>
  /** Ends the response before its last piece. */
  close(): void
}

interface UploadRequest {
  url: string
  filePath: string
  /** Name of the form field that contains the file. */
  name: string
  fileName?: string
  formData?: Record<string, string>
  headers?: Record<string, string>
  timeout?: number
}

interface DownloadRequest {
  url: string
  headers?: Record<string, string>
  timeout?: number
}

const defaultTimeout = 60000

/**
 * Sends a request and reads the whole response. Like the other functions in this file, it doesn't follow redirects. A browser hides
 * the response with the redirect, so the result is then a 302 without a body.
 */
export async function httpRequest({ url, method, body, headers, timeout, signal }: HttpRequest): Promise<HttpAnswer> {
  const answer = await send('request', 'text', { url, method, headers, body: JSON.stringify(body), timeout, signal })
  return { statusCode: answer.statusCode, data: readJson(answer.body) }
}

/**
 * Sends a request whose response is read piece by piece. The request always goes through the web view, because the phone's own HTTP
 * returns only complete responses. So the service has to allow calls from other origins. `timeout` applies to each piece.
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
    // After the timeout the request is ended: otherwise it would occupy one of the browser's few connections to the server.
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
