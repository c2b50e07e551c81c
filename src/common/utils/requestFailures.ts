import { networkType as currentNetworkType, onNetworkChange } from '@/device/network'
import { isQuiet, toast, toastAfterSuccess } from '@/runtime'
import { appendStoredLog } from './storedLog'

/** Failure of a request: the reply itself or the platform's error, with marks of the request client. */
export interface RequestFailure {
  code?: string
  msg?: string
  data?: unknown
  errMsg?: string
  statusCode?: number
  /** No toast should follow: the user has been told already, or needn't be told. */
  __toastHandled?: boolean
  __isNetworkError?: boolean
  __requestId?: string
  __networkType?: string
}

/** Failure of a request whose response arrives after a change of account: the caller must not go on under the new account. */
export const accountHasChanged: RequestFailure = { __toastHandled: true }

/** Failure of a request whose page has closed. */
export const pageHasClosed: RequestFailure = { __toastHandled: true }

/**
 * Outcome of a change that failed.
 * - `refused`: the backend has answered that it didn't make the change.
 * - `unknown`: the backend may have made the change all the same. A server error or the timeout of a gateway proves nothing, nor
 *   does an error in the app, which may have happened after the response.
 * - `never sent`: the change was given up on this phone, with a text for the user, or turned away before it reached its service. A
 *   response after a change of account counts as `never sent`, too: the new account must not ask about this change.
 */
type Outcome = 'refused' | 'unknown' | 'never sent'

export function outcomeOf(failure: unknown): Outcome {
  const { __isNetworkError, __toastHandled, statusCode = 0, code, msg } = (failure ?? {}) as RequestFailure
  if (__isNetworkError || statusCode >= 500) return 'unknown'
  if (statusCode) return 'never sent'
  // Errors of the phone and its database also have a `code`, but they aren't replies of the backend.
  if (code && !(failure instanceof Error)) return 'refused'
  return __toastHandled || msg !== undefined ? 'never sent' : 'unknown'
}

/** Returns true for the statuses of a server or gateway that is too busy to take a request: a later try may help. */
export const isBusyServer = (statusCode = 0): boolean => statusCode === 408 || statusCode === 429

/** Returns true if a request got lost, or if the server failed or was too busy: a later try may help. */
export const mayWorkLater = (failure: unknown): boolean =>
  outcomeOf(failure) === 'unknown' || isBusyServer((failure as RequestFailure | undefined)?.statusCode)

/**
 * Sends a request again if it gets lost. Only for requests that change nothing on the server. `tries`: how often the request is sent
 * at most.
 */
export const repeatIfLost = <Reply>(request: () => Promise<Reply>, tries = 2): Promise<Reply> =>
  request().catch((failure) => {
    if (tries > 1 && outcomeOf(failure) === 'unknown') return repeatIfLost(request, tries - 1)
    throw failure
  })

/**
 * Returns true if loading the data again would fail in the same way, so that a change needn't wait for the data: the server has
 * refused the request, or its reply lacks the needed data. Returns false if the change has to wait: after a server error, from a busy
 * server or without a response, and if the login has expired or the account has changed.
 */
export function isRefusedLook(failure: unknown): boolean {
  const { statusCode = 0, __isNetworkError } = (failure ?? {}) as RequestFailure
  const lacksData = failure instanceof TypeError && !__isNetworkError
  return lacksData || outcomeOf(failure) === 'refused' || (statusCode >= 400 && statusCode < 500 && !isBusyServer(statusCode))
}

export interface ToastConfig {
  /** False: the request never shows a toast. A function decides for each failure. */
  showErrorToast?: boolean | ((failure: RequestFailure) => boolean)
}

export interface RequestContext {
  requestId: string
  method: string
  path: string
  startedAt: number
}

interface RequestDiagnosticEntry {
  time: string
  type: 'request-fail' | 'request-sync-fail'
  requestId: string
  method: string
  path: string
  elapsed: number
  networkType: string
  errMsg: string
}

let networkMonitorStarted = false
let networkType = 'unknown'
let lastThrottledToast = 0

export const toastsAllowed = ({ showErrorToast }: ToastConfig, failure: RequestFailure = {}) =>
  typeof showErrorToast === 'function' ? showErrorToast(failure) : showErrorToast !== false

/** Watches the network from the first request on, until the app ends. */
export function startNetworkMonitor(): void {
  if (networkMonitorStarted) return
  networkMonitorStarted = true
  currentNetworkType().then(
    (type) => {
      networkType = type || 'unknown'
    },
    (error) => console.warn('[request-diagnostic] getNetworkType failed', error),
  )
  onNetworkChange((status) => {
    networkType = status.networkType || networkType
    if (!status.isConnected) showThrottledErrorToast('网络连接不可用！')
    console.warn('[request-diagnostic] network-change', status)
  })
}

/**
 * Shows a toast for a network or server error, but only one in 2.5 s, because many requests often fail at once. A failure that gets no
 * toast here isn't marked as handled, so that its page may show one.
 */
export function showThrottledErrorToast(text: string, failure?: RequestFailure, config: ToastConfig = {}): void {
  if (!text || !toastsAllowed(config, failure) || failure?.__toastHandled) return
  const now = Date.now()
  if (now - lastThrottledToast < 2500) return
  // While a toast of success is showing, the new toast has to wait. This doesn't start the 2.5 s, so that a failure of the user's next
  // tap still gets its toast.
  if (toastAfterSuccess(text)) return
  lastThrottledToast = now
  if (failure) failure.__toastHandled = true
}

/** Marks the failure itself, never a copy: later handlers of the failure read the marks. */
export function decorateFailure(failure: unknown, { requestId }: RequestContext, fields: RequestFailure): RequestFailure {
  const record: RequestFailure = typeof failure === 'object' && failure ? failure : { errMsg: failure ? String(failure) : '' }
  return Object.assign(record, fields, { __requestId: requestId, __networkType: networkType })
}

export function failureText(failure: unknown): string {
  if (!failure) return ''
  if (typeof failure === 'string') return failure
  const { errMsg, message, msg } = failure as { errMsg?: string; message?: string; msg?: string }
  return errMsg || message || msg || ''
}

export const isTimeout = (failure: unknown) => /timeout|超时/.test(failureText(failure))

/**
 * Android's text for a certificate that isn't valid at the time of the phone's clock. Certificates from elsewhere, such as that of a
 * Wi-Fi's login page, have other texts.
 */
const outOfDate = 'Chain validation failed'

export function networkErrorMessage(failure: unknown): string {
  if (failureText(failure).includes(outOfDate)) return '请检查设备的日期和时间'
  return isTimeout(failure) ? '网络请求超时，请稍后重试' : '网络异常，请检查网络后重试'
}

export const serverErrorText = '服务调用失败'

/**
 * Shows a toast for a failure, unless the failure is marked as handled. A network error has its own text; `noReason` is the text for
 * other failures without a reason.
 */
export function sayFailure(failure: unknown, noReason = serverErrorText, say: (text: string) => unknown = toast): void {
  const { __toastHandled, __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  if (!__toastHandled) void say(__isNetworkError ? networkErrorMessage(failure) : msg || noReason)
}

/**
 * Runs a load for which the user is waiting. If the load fails, shows a toast with the same text as `sayFailure`. A load that runs
 * quietly shows no toast.
 */
export async function loadWithToast<Loaded>(load: () => Promise<Loaded>, noReason: string): Promise<Loaded> {
  const isUnasked = isQuiet()
  try {
    return await load()
  } catch (failure) {
    if (!isUnasked) sayFailure(failure, noReason, toastAfterSuccess)
    throw failure
  }
}

/** Logs a request that got no response. Other failures aren't logged: their codes can be traced on the server. */
export function appendRequestDiagnostic(type: RequestDiagnosticEntry['type'], context: RequestContext, failure: RequestFailure): void {
  const { requestId, method, path, startedAt } = context
  const entry: RequestDiagnosticEntry = {
    time: new Date().toISOString(),
    type,
    requestId,
    method,
    path,
    elapsed: Date.now() - startedAt,
    networkType,
    errMsg: failureText(failure),
  }
  appendStoredLog('request_diagnostic_logs', entry)
  console.warn(type === 'request-fail' ? '[request-diagnostic] fail' : '[request-diagnostic] sync-fail', entry)
}
