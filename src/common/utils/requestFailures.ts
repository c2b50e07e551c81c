import { networkType as currentNetworkType, onNetworkChange } from '@/device/network'
import { isQuiet, toast, toastAfterSuccess } from '@/runtime'
import { appendStoredLog } from './storedLog'

/** What a failed call rejects with: the reply itself or the platform's error, with marks of the request client. */
export interface RequestFailure {
  code?: string
  msg?: string
  data?: unknown
  errMsg?: string
  statusCode?: number
  /** A toast for this failure has been shown; no second one should follow. */
  __toastHandled?: boolean
  __isNetworkError?: boolean
  __requestId?: string
  __networkType?: string
}

/** What a call rejects with whose answer finds somebody else here: what was to follow it would be done in that name. */
export const answeredToOther: RequestFailure = { __toastHandled: true }

/** What a call rejects with whose page has closed. */
export const answeredToNobody: RequestFailure = { __toastHandled: true }

/**
 * What came of a change that failed.
 * - `refused`: the backend has answered that it hasn't done it.
 * - `unknown`: it may have done it all the same. A call that fails inside, or a gateway that has waited in vain, tells nothing,
 *   nor does an error of our own: it may have come after the answer.
 * - `never sent`: it was given up on this phone, with words for the user, or turned away before it got to its service. What
 *   finds somebody else here counts as that, too: there is nothing to ask for in that name.
 */
export type Outcome = 'refused' | 'unknown' | 'never sent'

export function outcomeOf(failure: unknown): Outcome {
  const { __isNetworkError, __toastHandled, statusCode = 0, code, msg } = (failure ?? {}) as RequestFailure
  if (__isNetworkError || statusCode >= 500) return 'unknown'
  if (statusCode) return 'never sent'
  // Those of the phone and its database have codes as well.
  if (code && !(failure instanceof Error)) return 'refused'
  return __toastHandled || msg !== undefined ? 'never sent' : 'unknown'
}

/**
 * Whether the server has refused a look before a save, or a question after it, or its reply lacks what is read there: what it
 * doesn't tell holds nothing back. Without any answer, with an expired login or somebody else here, one has to wait.
 */
export function isRefusedLook(failure: unknown): boolean {
  const { statusCode = 0, __isNetworkError } = (failure ?? {}) as RequestFailure
  const lacksData = failure instanceof TypeError && !__isNetworkError
  return lacksData || outcomeOf(failure) === 'refused' || (statusCode >= 400 && statusCode < 500)
}

export interface ToastConfig {
  /** false: the call shows no toast at all; a function says of which failures it does. */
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

/** Starts with the first request and never stops. */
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

/** Network and server errors come in swarms: one toast per 2.5 s. A failure that got none stays unmarked, so its page may speak. */
export function showThrottledErrorToast(text: string, failure?: RequestFailure, config: ToastConfig = {}): void {
  if (!text || !toastsAllowed(config, failure) || failure?.__toastHandled) return
  const now = Date.now()
  if (now - lastThrottledToast < 2500) return
  // While it waits it counts as unsaid: of a new tap the user hears at once.
  if (toastAfterSuccess(text)) return
  lastThrottledToast = now
  if (failure) failure.__toastHandled = true
}

/** Marks the failure itself, never a copy: whoever handles it later reads the marks. */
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

export const networkErrorMessage = (failure: unknown) => (isTimeout(failure) ? '网络请求超时，请稍后重试' : '网络异常，请检查网络后重试')

export const serverErrorText = '服务调用失败'

/** For what must not fail in silence: says what no toast has said yet; `noReason` where the server has given none. */
export function sayFailure(failure: unknown, noReason = serverErrorText, say: (text: string) => unknown = toast): void {
  const { __toastHandled, __isNetworkError, msg } = (failure ?? {}) as RequestFailure
  if (!__toastHandled) void say(__isNetworkError ? networkErrorMessage(failure) : msg || noReason)
}

/** For what the user waits to see: a load whose failure is told, also where the server gives no reason. One that runs quietly stays silent. */
export async function toldLoad<Loaded>(load: () => Promise<Loaded>, noReason: string): Promise<Loaded> {
  const isUnasked = isQuiet()
  try {
    return await load()
  } catch (failure) {
    if (!isUnasked) sayFailure(failure, noReason, toastAfterSuccess)
    throw failure
  }
}

/** Only calls that got no answer are kept: a failure code is the server's to trace. */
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
