import { settings } from '@/config/settings'
import { downloadFile, httpRequest, type HttpAnswer } from '@/device/http'
import { coverOfCall, isQuiet, lookOfCall, needsAnswer, readerOfCall, toast } from '@/runtime'
import {
  accountHasChanged,
  appendRequestDiagnostic,
  decorateFailure,
  mayWorkLater,
  networkErrorMessage,
  outcomeOf,
  pageHasClosed,
  type RequestContext,
  type RequestFailure,
  serverErrorText,
  showThrottledErrorToast,
  startNetworkMonitor,
  type ToastConfig,
  toastsAllowed,
} from './requestFailures'
import { endSession, endSessionOf, getToken, samePerson } from './session'

export type { RequestFailure } from './requestFailures'

/** Body of a reply of the backend. */
export interface ReplyEnvelope<T = unknown> {
  /** "0000": success. Empty: the reply had no body. Every other code rejects the request. */
  code: string
  msg: string
  data: T
}

export interface PageOfRows<Row> {
  data: Row[]
  totalCount: number
  totalPage: number
}

/** Page of rows from a service that may call its counts `total` and `pages` instead of `totalCount` and `totalPage`, or send none. */
export interface PageWithTotal<Row> {
  data: Row[] | null
  totalCount?: number | null
  total?: number | null
  totalPage?: number | null
  pages?: number | null
}

export interface RequestConfig extends ToastConfig {
  /** In ms; absent or 0: 60000. */
  timeout?: number
  /** Base address of a service outside the API. */
  baseUrl?: string
  /**
   * Lets the request go on if its page closes while loading. Needed if the request creates a record, or if its response is kept for
   * later. Uploads set this option, too, so that they are never part of a look before a change.
   */
  outlivesPage?: true
  /** An expired login doesn't end the session yet: the user's next request will. */
  keepsSession?: true
}

export const loginRequestConfig: RequestConfig = { timeout: 30000 }
export const silentRequestConfig: RequestConfig = { showErrorToast: false }

/** Data of a sent request, needed to judge its response. */
interface SentCall extends RequestContext {
  method: 'get' | 'post'
  /** Token with which the request was sent. */
  token: string
  config: RequestConfig
  /** An empty reply counts as no response: it would look as if the record didn't exist. */
  needsAnswer: boolean
  /** Returns false after a change of account: the next user must not be told of this request's failure. */
  stillHere: () => boolean
  /** Returns true while another page covers the page for which the request loads data: a toast would seem to concern the page on top. */
  isCovered: () => boolean
}

const expiredText = '账号已过期，请重新登录'
const tooLongText = '内容过长，请删减后重试'
/** Statuses by which a gateway refuses an address that is too long. Some requests carry a text of the user in their address. */
const tooLong = [414, 431]
// Codes without a toast, as the caller explains them: "1000" an unknown device, "9993" a missing right.
const quietCodes = new Set(['9995', '9994', '9993', '1000'])

let requestCount = 0

export const requestClient = {
  baseUrl: settings.apiBaseUrl,

  get: <T = unknown>(path: string, query?: object, config?: RequestConfig) => sendRequest<T>('get', path, query, config),

  post: <T = unknown>(path: string, body?: object, config?: RequestConfig) => sendRequest<T>('post', path, body, config),

  /** Downloads a file with the login token. Returns the path of a temporary file. */
  async file(path: string, params: object = {}): Promise<string> {
    const stillHere = samePerson()
    const answer = await downloadFile({
      url: requestClient.baseUrl + path + queryText(params),
      headers: { ...clientHeaders(), Accept: 'application/json' },
    })
    if (!stillHere()) throw accountHasChanged
    if (answer.statusCode === 200) return answer.tempFilePath
    void toast('获取失败')
    throw answer
  },

  /** Returns true if a user is logged in. Otherwise shows a toast and opens the login page. */
  hadToken(): boolean {
    if (getToken()) return true
    void toast(expiredText).then(() => endSession('token'))
    return false
  },
}

/**
 * Returns the headers of every request to the backend. Code that sends its requests without `requestClient`, such as the adviser's,
 * adds these headers itself.
 */
export function clientHeaders(token = getToken()): Record<string, string> {
  return { 'X-Token': token, 'X-Requested-With': 'XMLHttpRequest', channel: 'on_ticket', mark: 'app_s' }
}

function beginCall(method: 'get' | 'post', path: string, config: RequestConfig = {}): SentCall {
  const startedAt = Date.now()
  return {
    requestId: `${startedAt}-${++requestCount}`,
    method,
    path,
    startedAt,
    token: getToken(),
    config: isQuiet() ? { ...config, ...silentRequestConfig } : config,
    needsAnswer: !config.outlivesPage && needsAnswer(),
    stillHere: samePerson(),
    isCovered: config.outlivesPage ? () => false : coverOfCall(),
  }
}

async function sendRequest<T>(
  method: 'get' | 'post',
  path: string,
  values: object | undefined,
  config: RequestConfig = {},
): Promise<ReplyEnvelope<T>> {
  startNetworkMonitor()
  const call = beginCall(method, path, config)
  const look = config.outlivesPage ? undefined : lookOfCall()
  const send = () => exchange<T>(call, values, look)
  if (!look) return send()
  try {
    // A look before a change only reads, so a request without a response can safely be repeated. The user needn't tap again.
    return await send().catch((failure) => {
      if (outcomeOf(failure) !== 'unknown' || !call.stillHere()) throw failure
      return send()
    })
  } catch (failure) {
    if (mayWorkLater(failure)) look.failure = failure
    throw failure
  }
}

async function exchange<T>(call: SentCall, values: object | undefined, look: ReturnType<typeof lookOfCall>): Promise<ReplyEnvelope<T>> {
  const { method, path, config } = call
  const url = (config.baseUrl ?? requestClient.baseUrl) + path
  const headers = { ...clientHeaders(call.token), 'Content-Type': 'application/json; charset=UTF-8' }
  const timeout = config.timeout || 60000
  const reader = config.outlivesPage || look ? undefined : readerOfCall()
  const send = (signal = reader) =>
    method === 'get'
      ? httpRequest({ url: url + queryText(values), method: 'GET', headers: { ...headers, Accept: 'application/json' }, timeout, signal })
      : httpRequest({ url, method: 'POST', body: values, headers, timeout, signal })
  let answer: HttpAnswer
  let issued = false
  try {
    const request = look ? look.during(send) : send()
    issued = true
    answer = await request
  } catch (error) {
    if (reader?.aborted) throw pageHasClosed
    throw noAnswer(error, call, issued ? 'request-fail' : 'request-sync-fail')
  }
  refuseFailedStatus(answer, call)
  // Some Wi-Fi networks replace every response by their login page, with the status of a success.
  const isReply = isEnvelope(answer.data) && !(call.needsAnswer && isEmpty(answer.data))
  if (!isReply) throw noAnswer({ errMsg: 'request:fail no reply of the backend' }, call, 'request-fail')
  const reply = openEnvelope<T>(answer.data, call)
  if (!call.stillHere()) throw accountHasChanged
  return reply
}

const markFor = ({ stillHere, isCovered }: SentCall): RequestFailure => (stillHere() && !isCovered() ? {} : { __toastHandled: true })

function noAnswer(error: unknown, call: SentCall, kind: 'request-fail' | 'request-sync-fail'): RequestFailure {
  const failure = decorateFailure(error, call, { __isNetworkError: true, ...markFor(call) })
  showThrottledErrorToast(networkErrorMessage(failure), failure, call.config)
  appendRequestDiagnostic(kind, call, failure)
  return failure
}

// Some services respond to a successful change with an empty body.
const isEmpty = (body: unknown) => body == null || body === ''
const isEnvelope = (body: unknown) => isEmpty(body) || (typeof body === 'object' && 'code' in body!)

/** Throws for every status that isn't a success. 302 means that the login has expired. */
function refuseFailedStatus({ statusCode, data: body }: HttpAnswer, call: SentCall): void {
  if (statusCode >= 200 && statusCode < 300) return
  const failure = asRecord(body)
  if (statusCode === 302) {
    if (!call.config.keepsSession) endSessionOf(call.token)
    // After a new login no toast is shown: it would seem to concern the new login.
    throw decorateFailure(failure, call, { statusCode, msg: expiredText, __toastHandled: Boolean(getToken()) })
  }
  const msg = tooLong.includes(statusCode) ? tooLongText : (statusCode !== 500 && failure.msg) || serverErrorText
  decorateFailure(failure, call, { statusCode, msg, ...markFor(call) })
  showThrottledErrorToast(msg, failure, call.config)
  throw failure
}

function openEnvelope<T>(body: unknown, call: SentCall): ReplyEnvelope<T> {
  if (isEmpty(body)) return { code: '', msg: '', data: undefined as T }
  const reply = asRecord(body)
  if (reply.code === '0000') return withoutNull(reply) as ReplyEnvelope<T>
  Object.assign(reply, markFor(call))
  if (reply.msg && !reply.__toastHandled && !quietCodes.has(reply.code ?? '') && toastsAllowed(call.config, reply)) {
    void toast(reply.msg)
    reply.__toastHandled = true
  }
  throw reply
}

/**
 * Replaces null, which many services send for missing values, by undefined. The field stays in the record: without it, a form would
 * keep a text that a colleague has cleared.
 */
function withoutNull(value: unknown): unknown {
  if (value === null) return undefined
  if (typeof value === 'object') {
    const record = value as Record<string, unknown>
    for (const key of Object.keys(record)) record[key] = withoutNull(record[key])
  }
  return value
}

const asRecord = (body: unknown): RequestFailure => (typeof body === 'object' && body ? body : body ? { errMsg: String(body) } : {})

/** Returns the query part of an address. Only undefined is left out: null, "", 0 and false mean something to the server. */
function queryText(values: object = {}): string {
  const pairs = Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(asText(value))}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

const asText = (value: unknown) => (typeof value === 'object' && value ? JSON.stringify(value) : String(value))
