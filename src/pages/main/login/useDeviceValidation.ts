import type { RequestFailure } from '@/common/utils/request'
import { loginPage } from '@/common/utils/session'
import { navigateTo, onEvent, onReturn, pageQuery, pageStack, usePageTimer } from '@/runtime'
import type { LoginFlow } from './loginTraces'

/** Delay between the return to the login page and the repeated login. */
const RETRY_MS = 300

type RepeatableFlow = Exclude<LoginFlow, 'qrcode'>

/**
 * Handles logins that the server refuses because the device is unknown to it. The validation page registers the device, and the
 * refused login runs again when the user returns.
 */
export function useDeviceValidation(retryLogin: (flow: RepeatableFlow) => void) {
  const wait = usePageTimer()
  let pendingDeviceValidLoginType: RepeatableFlow | undefined

  // Two login pages may be in the stack, and both receive the event. Only the upper page has opened the validation.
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

  /**
   * Opens the validation page and returns true if the server refused the login because it doesn't know the device. For logins by
   * WeChat or Apple, the failure contains the phone number.
   */
  function handleDeviceValidLogin(failure: RequestFailure, loginType: LoginFlow, phone = String(failure.data ?? '')): boolean {
    if (failure.code !== '1000') return false
    void navigateTo('/pages/main/login/validDevice', { phone, loginType })
    return true
  }

  return { handleDeviceValidLogin }
}
