import {
  bindPhonePath,
  fetchUserRecord,
  loginQrcodeCancelPath,
  loginSwitchPath,
  phoneRegisterCheckPath,
  phoneRegisterPath,
  registerClientBySmsPath,
  userInfoUpdatePath,
  wechatQuickLoginRegisterPath,
  type LoginClient,
  type OrgInfo,
  type PhoneProof,
  type PhoneRegistration,
  type UserInfo,
  type UserRecord,
  type WechatRegistration,
} from '@/common/api/account'
import { whenGranted } from '@/common/apps/rights'
import { initPushClient } from '@/common/push/pushClient'
import { listenForPush } from '@/common/push/pushLink'
import { clearNotifications } from '@/device/push'
import { isPdaTerminal, systemInfo } from '@/device/system'
import {
  clearStorage,
  endAllBusy,
  getStorage,
  preparePages,
  refreshTopPage,
  reLaunch,
  removeStorage,
  setStorage,
  switchTab,
  toast,
} from '@/runtime'
import { avatarAddress } from './pictureAddress'
import { requestClient, type RequestConfig, type RequestFailure } from './request'
import { outcomeOf } from './requestFailures'
import { endSession, getToken, isLoginPageOnTop, samePerson, setToken } from './session'

export { initPushClient, registerPushClient, schedulePushRetry } from '@/common/push/pushClient'
export { getToken, setToken } from './session'

export const homePage = '/pages/main/tabbar/index/index'

export const getUserInfo = () => getStorage<UserInfo>('userInfo') || undefined
/** Returns true unless the record, such as a visit, names somebody else as its author. */
export function mayBeOwn({ opName }: { opName?: string }): boolean {
  const name = getUserInfo()?.name
  return !opName || !name || opName === name
}
export const getUserPhone = () => getUserInfo()?.phone ?? ''
/** Returns the phone number of the last completed login; empty if the store has been cleared since. */
export const getRememberedPhone = () => getStorage<string>('login_remember_phone')
export const getOrgInfo = () => getStorage<OrgInfo>('orgInfo') || undefined

// --- The session

/**
 * Completes a login: loads the user record, opens the home tab, and calls `next`. For a user without a phone number, `next` replaces
 * the home tab, so that the user can bind a number first.
 */
export function onLoginSuccess(token: string, next?: () => void): void {
  setToken(token)
  void initPushClient()
  void refreshUserInfo(
    () => enterHome(() => completeLogin(next)),
    (failure) => {
      removeStorage('token')
      if (!failure.__toastHandled) void toast(failure.msg || '登录失败，请检查网络后重试')
    },
  )
}

const loginPhone = () => String(getUserPhone()).trim()

function completeLogin(next?: () => void): void {
  const phone = loginPhone()
  if (phone !== getRememberedPhone()) forgetPerson()
  if (phone) setStorage('login_remember_phone', phone)
  removeStorage('NeedSaveTerminalInfo')
  if (next) next()
  else setTimeout(() => switchTab(homePage))
  if (phone) setTimeout(openTapped)
}

/** Opens the pages of notifications that were tapped before the login, as soon as the user's rights are known, or after 5 s. */
function openTapped(): void {
  const stillHere = samePerson()
  const listen = () => void (stillHere() && listenForPush())
  whenGranted(listen)
  setTimeout(listen, 5000)
}

const switchKey = 'identitySwitch'
/**
 * Notes that the user has asked for another account. If the app is closed before the server has returned the new user record, the next
 * start must not use the stored record of the former user.
 */
export const expectOtherUser = () => setStorage(switchKey, true)
export const expectSameUser = () => removeStorage(switchKey)
export const expectsOtherUser = () => Boolean(getStorage(switchKey))

/**
 * Continues the session of the last run. The session doesn't end if the server can't be reached. A known user then gets the home tab
 * after 10 s, with the inspections that are kept on this phone.
 */
export function restoreSession(onValid: () => void, onInvalid?: () => void): void {
  if (!getToken()) {
    clearStorage()
    onInvalid?.()
    return
  }
  const goOn = () => enterHome(onValid)
  void preparePages([homePage])
  const isKnown = () => getUserInfo() && !expectsOtherUser()
  void refreshUserInfo(goOn, () => (isKnown() ? goOn() : onInvalid?.()), isKnown() ? { timeout: 10_000 } : undefined)
}

/** Opens the home page, unless the user has no phone number and has to bind a number first. */
const enterHome = (then: () => void) => (getUserPhone() ? relaunchHome(then) : then())

export function relaunchHome(then: () => void): void {
  const open = () => reLaunch(homePage).then(then, () => (then(), comeLater()))
  setTimeout(open, 300)
}

/** Opens the home tab later if its script couldn't be loaded: a logged-in user mustn't stay on the login page. Tries silently. */
function comeLater(): void {
  const isWaiting = () => Boolean(getToken()) && isLoginPageOnTop()
  setTimeout(async () => {
    if (!isWaiting()) return
    const hasCome = await preparePages([homePage])
    if (!isWaiting()) return
    if (hasCome) void reLaunch(homePage)
    else comeLater()
  }, 3000)
}

/** Loads the user record. The session ends if the server refuses the user, but not if the request gets lost. */
export async function refreshUserInfo(
  onSuccess?: () => void,
  onFail?: (failure: RequestFailure) => void,
  config?: RequestConfig,
): Promise<void> {
  const stillHere = samePerson()
  try {
    await readUser(config)
  } catch (error) {
    const failure = error as RequestFailure
    if (getToken() && !stillHere()) return
    endAllBusy()
    const refused = outcomeOf(failure) === 'refused' || isUnknownUser(error)
    if (refused && isLoginPageOnTop()) clearStorage()
    else if (refused) void endSession()
    onFail?.(failure)
    return
  }
  onSuccess?.()
}

/** Returns a text that identifies the account and the organisation for which the account works. */
export const identityOf = (user?: UserInfo) => [user?.opId, user?.orgId, user?.orgName].join()

/** Loads the user record and stores it. Rejects if the request fails or the reply names no user. */
export async function readUser(config?: RequestConfig): Promise<void> {
  const { code, data } = await fetchUserRecord(config)
  if (!data?.userInfo) throw Object.assign(new Error('The reply names no user'), { code })
  storeUser(data)
}

/** Returns true for a successful reply without a user. An empty body doesn't count, because it tells nothing about the user. */
const isUnknownUser = (error: unknown) => error instanceof Error && (error as RequestFailure).code === '0000'

function storeUser({ userInfo, orgInfo, opMode }: UserRecord): void {
  const before = getUserInfo()
  if (before && before.opId !== userInfo.opId) forgetAccount()
  if (before && identityOf(before) !== identityOf(userInfo)) forgetOrganisation()
  setStorage('userInfo', { ...userInfo, avatar: avatarAddress(userInfo.avatar) })
  setStorage('orgInfo', orgInfo)
  setStorage('opMode', opMode)
  expectSameUser()
}

/** Removes the user's data from the store: the next user must not find the rights and the community of this user. */
export function forgetUser(): void {
  // The user's calling number and cars usually stay until somebody with another phone number logs in. But after a switch of account,
  // the app still remembers the phone number of the former account: if that account logged in next, it would find the calling number
  // and cars of this one. So both are removed now.
  if (loginPhone() !== getRememberedPhone()) forgetPerson()
  forgetOrganisation()
  forget('userInfo', 'opMode', 'cid', 'APP_USER_FUNC_INFO', 'noReadCount')
}

/** Removes the chosen community and the stored settings of watermarks, because another organisation has its own. */
const forgetOrganisation = () => forget('GlobalCommunityInfo', 'cameraWatermarkInfo')

/** Removes the calling number, the rights and the number of unread messages. Another account of the same person has its own. */
const forgetAccount = () => forget('voice_syh_caller', 'APP_USER_FUNC_INFO', 'noReadCount')

/**
 * Removes the user's calling number and own cars. Both usually stay after a logout, until another user logs in or the app starts anew.
 */
const forgetPerson = () => forget('voice_syh_caller', 'history_plates')

const forget = (...keys: string[]) => keys.forEach((key) => removeStorage(key))

/** Ends the login. The next user finds no notifications of this user on the phone. */
export function logoutLocally(then?: () => void): void {
  then?.()
  setTimeout(() => {
    clearNotifications()
    void endSession('token')
  })
}

/** Shows a change of the user's own record at once, and then loads the record from the server. */
export function keepUserChange(changed: Partial<UserInfo>): void {
  const known = getUserInfo()
  if (known) setStorage('userInfo', { ...known, ...changed })
  refreshTopPage()
  void refreshUserInfo()
}

// --- Requests for logins, registration and the user's own record

export const clientChannel = () => (isPdaTerminal() ? 'mapda' : 'maapp')

/** Returns the data about this device that a login by password, WeChat or Apple sends. */
export function loginClient(): LoginClient {
  const system = systemInfo()
  return { channel: clientChannel(), clientCode: system.deviceId, deviceInfo: { systemInfo: JSON.stringify(system) } }
}

export const bindPhoneApple = (body: PhoneProof) => requestClient.post<string>(bindPhonePath, body)

/**
 * Returns the token of the account that has the user's phone number. Call after `bindPhoneApple` has bound the Apple login to this
 * account.
 */
export const switchLogin = () => requestClient.post<string>(loginSwitchPath)

export const registerWechatQuickLogin = (body: WechatRegistration) =>
  requestClient.post<string>(wechatQuickLoginRegisterPath, { ...body, ...loginClient(), opMode: false })

export const registerPhone = (body: PhoneRegistration) => requestClient.post(phoneRegisterPath, { ...body, channel: clientChannel() })

export const checkPhoneRegistered = (phone: string) => requestClient.post<boolean>(phoneRegisterCheckPath, { phone })

export const updateUserInfo = (body: { avatar: string } | { nick: string }) => requestClient.post(userInfoUpdatePath, body)

export const cancelQrLogin = (key: string, tempToken: string | null = null) => requestClient.post(loginQrcodeCancelPath, { key, tempToken })

export const registerClientBySms = (body: PhoneProof) =>
  requestClient.post(registerClientBySmsPath, { ...body, channel: clientChannel(), clientCode: systemInfo().deviceId })
