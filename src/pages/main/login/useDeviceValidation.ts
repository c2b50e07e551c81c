import type { RequestFailure } from '@/common/utils/request'
import { onEvent, onShow, usePageTimer } from '@/runtime'
import { openPage } from './enterApp'
import type { LoginFlow } from './loginTraces'

/** How long the page below has been back before it logs in by itself. */
const RETRY_MS = 300

type RepeatableFlow = Exclude<LoginFlow, 'qrcode'>

/**
 * The server lets nobody in from a device that it doesn't know. The validation page makes it known, and the
 * login that was refused runs again when the user is back.
 */
export function useDeviceValidation(retryLogin: (flow: RepeatableFlow) => void) {
  const wait = usePageTimer()
  // Two login pages may lie in the stack, and both hear the event: it is meant for the one that sent the user.
  let hasSentUser = false
  let pendingDeviceValidLoginType: RepeatableFlow | undefined

  onEvent('deviceValidatedLoginRetry', (payload?: { loginType?: RepeatableFlow }) => {
    if (hasSentUser) pendingDeviceValidLoginType = payload?.loginType || 'password'
  })

  onShow(() => {
    const flow = pendingDeviceValidLoginType
    pendingDeviceValidLoginType = undefined
    hasSentUser = false
    if (flow) wait(() => retryLogin(flow), RETRY_MS)
  })

  /** Answers whether the failure meant this. Without a number that was typed, the server names it. */
  function handleDeviceValidLogin(failure: RequestFailure, loginType: LoginFlow, phone = String(failure.data ?? '')): boolean {
    if (failure.code !== '1000') return false
    hasSentUser = true
    openPage('/pages/main/login/validDevice', { phone, loginType })
    return true
  }

  return { handleDeviceValidLogin }
}
