import type { ReplyEnvelope, RequestFailure } from '@/common/utils/request'
import { type Busy, busy, toast, useLatest, usePageTimer } from '@/runtime'
import { getSafeLoginError, type LoginFlow, recordLoginTrace } from './loginTraces'

const AUTHORISATION_MS = 60_000

interface LoginRequest<Reply> {
  send: () => Promise<ReplyEnvelope<Reply>>
  /** Phone number that the user typed, if any. */
  phone?: string
  /** Toast for a failure without a message of its own. */
  fallback: string
}

/** Shared steps of the logins by password, WeChat and Apple. Only one login runs at a time. */
export function useLoginProcess({
  handleDeviceValidLogin,
}: {
  handleDeviceValidLogin: (failure: RequestFailure, flow: LoginFlow, phone?: string) => boolean
}) {
  const beginAttempt = useLatest()
  const wait = usePageTimer()
  let running: Busy | undefined
  let stopFallback = () => {}

  function isLoginBusy(flow: LoginFlow): boolean {
    if (running) recordLoginTrace(`${flow}:busy`)
    return Boolean(running)
  }

  function startLoginProcessing(flow: LoginFlow, title: string): boolean {
    if (isLoginBusy(flow)) return false
    recordLoginTrace(`${flow}:processing-start`)
    running = busy(title)
    return true
  }

  const updateLoginLoading = (title: string) => running?.say(title)

  function finishLoginProcessing(flow: LoginFlow): void {
    endAuthAttempt()
    recordLoginTrace(`${flow}:processing-end`)
    running?.end()
    running = undefined
  }

  /**
   * Starts the time limit for the service that identifies the user. The returned function tells whether the service's answer still
   * counts.
   */
  function startAuthAttempt(flow: LoginFlow): () => boolean {
    endAuthAttempt()
    const isActive = beginAttempt()
    stopFallback = wait(() => {
      recordLoginTrace(`${flow}:auth-timeout`)
      finishLoginProcessing(flow)
      void toast('授权超时，请重试')
    }, AUTHORISATION_MS)
    return () => {
      if (!isActive()) recordLoginTrace(`${flow}:stale-auth-callback`)
      return isActive()
    }
  }

  function endAuthAttempt(): void {
    beginAttempt()
    stopFallback()
  }

  /**
   * Requests the login. Returns undefined after a failure: the user has seen the reason, or the page for unknown devices has opened.
   */
  async function requestLogin<Reply>(flow: LoginFlow, { send, phone, fallback }: LoginRequest<Reply>): Promise<Reply | undefined> {
    recordLoginTrace(`${flow}:request-start`)
    try {
      const { data } = await send()
      if (!data) throw new Error('The reply lets nobody in')
      recordLoginTrace(`${flow}:request-success`)
      return data
    } catch (error) {
      const failure = error as RequestFailure
      recordLoginTrace(`${flow}:request-fail`, getSafeLoginError(failure))
      finishLoginProcessing(flow)
      if (!handleDeviceValidLogin(failure, flow, phone)) showLoginFailToast(failure, fallback)
    }
  }

  /** Handles an unexpected error: the login ends, and the form can be used again. */
  function handleLoginSyncError(flow: LoginFlow, error: unknown): void {
    recordLoginTrace(`${flow}:sync-error`, getSafeLoginError(error))
    finishLoginProcessing(flow)
    void toast('登录异常，请重试')
  }

  return {
    isLoginBusy,
    startLoginProcessing,
    updateLoginLoading,
    finishLoginProcessing,
    startAuthAttempt,
    endAuthAttempt,
    requestLogin,
    handleLoginSyncError,
  }
}

export type LoginProcess = ReturnType<typeof useLoginProcess>

function showLoginFailToast({ __toastHandled, msg }: RequestFailure, fallback: string): void {
  if (!__toastHandled) void toast(msg || fallback)
}
