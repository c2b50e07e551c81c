import type { RequestFailure } from '@/common/utils/request'
import { loginPage } from '@/common/utils/session'
import { navigateTo, onEvent, onReturn, pageQuery, pageStack, usePageTimer } from '@/runtime'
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
  let pendingDeviceValidLoginType: RepeatableFlow | undefined

  // Two login pages may lie in the stack, and both hear the event: it is meant for the upper one, which sent the user.
  const query = pageQuery()
  const isUpperLoginPage = () =>
    pageStack()
      .filter(({ route }) => `/${route}` === loginPage)
      .pop()?.query === query

  onEvent('deviceValidatedLoginRetry', (payload?: { loginType?: RepeatableFlow }) => {
    if (isUpperLoginPage()) pendingDeviceValidLoginType = payload?.loginType || 'password'
  })

  onReturn(() => {
    const flow = pendingDeviceValidLoginType
    pendingDeviceValidLoginType = undefined
    if (flow) wait(() => retryLogin(flow), RETRY_MS)
  })

  /** Answers whether the failure meant this. Without a number that was typed, the server names it. */
  function handleDeviceValidLogin(failure: RequestFailure, loginType: LoginFlow, phone = String(failure.data ?? '')): boolean {
    if (failure.code !== '1000') return false
    void navigateTo('/pages/main/login/validDevice', { phone, loginType })
    return true
  }

  return { handleDeviceValidLogin }
}
