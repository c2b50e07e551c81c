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
export const getUserPhone = () => getUserInfo()?.phone ?? ''
/** Of the last completed login on this device. */
export const getRememberedPhone = () => getStorage<string>('login_remember_phone')
export const getOrgInfo = () => getStorage<OrgInfo>('orgInfo') || undefined

// --- The session

/** Every login ends here. Without a next step the home tab follows. */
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

/** What was tapped before the login opens above the page that has come now: once the rights of who is here are known, or are late. */
function openTapped(): void {
  const stillHere = samePerson()
  const listen = () => void (stillHere() && listenForPush())
  whenGranted(listen)
  setTimeout(listen, 5000)
}

const switchKey = 'identitySwitch'
/** A switch is asked for: until the server has said who the user is, the next start must not go by the record of the former one. */
export const expectOtherUser = () => setStorage(switchKey, true)
export const expectSameUser = () => removeStorage(switchKey)
export const expectsOtherUser = () => Boolean(getStorage(switchKey))

/** Goes on with the session that the last run left. A server that can't be reached doesn't end it. */
export function restoreSession(onValid: () => void, onInvalid?: () => void): void {
  if (!getToken()) {
    clearStorage()
    onInvalid?.()
    return
  }
  const goOn = () => enterHome(onValid)
  void preparePages([homePage])
  void refreshUserInfo(goOn, () => (getUserInfo() && !expectsOtherUser() ? goOn() : onInvalid?.()))
}

/** A user without a phone has to bind one first. */
const enterHome = (then: () => void) => (getUserPhone() ? relaunchHome(then) : then())

export function relaunchHome(then: () => void): void {
  const open = () => reLaunch(homePage).then(then, () => (then(), comeLater()))
  setTimeout(open, 300)
}

/** The home tab's script was lost: whoever is logged in needn't stay at the login page, nor hear of each further try. */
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

/** Only a server that refuses the user ends the session; a dropped request leaves everything as it is. */
export async function refreshUserInfo(onSuccess?: () => void, onFail?: (failure: RequestFailure) => void): Promise<void> {
  const stillHere = samePerson()
  try {
    await readUser()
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

/** Changes with the account, and with the organisation that it works for. */
export const identityOf = (user?: UserInfo) => [user?.opId, user?.orgId, user?.orgName].join()

/** Stores who the server says the user is; a failure changes nothing. */
export async function readUser(config?: RequestConfig): Promise<void> {
  const { code, data } = await fetchUserRecord(config)
  if (!data?.userInfo) throw Object.assign(new Error('The reply names no user'), { code })
  storeUser(data)
}

/** A success without a user; an empty body says nothing of him. */
const isUnknownUser = (error: unknown) => error instanceof Error && (error as RequestFailure).code === '0000'

function storeUser({ userInfo, orgInfo, opMode }: UserRecord): void {
  const before = getUserInfo()
  if (before && before.opId !== userInfo.opId) forgetAccount()
  // Another organisation looks after other communities.
  if (before && identityOf(before) !== identityOf(userInfo)) forget('GlobalCommunityInfo')
  setStorage('userInfo', { ...userInfo, avatar: avatarAddress(userInfo.avatar) })
  setStorage('orgInfo', orgInfo)
  setStorage('opMode', opMode)
  expectSameUser()
}

/** Whoever logs in next must not find the rights and the community of this user. */
export function forgetUser(): void {
  // The next login is compared with the last one, which this account has followed.
  if (loginPhone() !== getRememberedPhone()) forgetPerson()
  forget('GlobalCommunityInfo', 'userInfo', 'opMode', 'cid', 'APP_USER_FUNC_INFO', 'noReadCount')
}

/** What the next account of the same person must not take for its own. */
const forgetAccount = () => forget('voice_syh_caller', 'APP_USER_FUNC_INFO', 'noReadCount')

/** The number that owners are called with and the user's own cars outlive a logout, but not their user. */
const forgetPerson = () => forget('voice_syh_caller', 'history_plates')

const forget = (...keys: string[]) => keys.forEach((key) => removeStorage(key))

export function logoutLocally(then?: () => void): void {
  then?.()
  setTimeout(() => endSession('token'))
}

/** What the user has just changed in the own record shows at once, and then as the server has it. */
export function keepUserChange(changed: Partial<UserInfo>): void {
  const known = getUserInfo()
  if (known) setStorage('userInfo', { ...known, ...changed })
  refreshTopPage()
  void refreshUserInfo()
}

// --- Calls that say which client makes them

/** "mapda" on a PDA terminal, "maapp" on a phone. */
export const clientChannel = () => (isPdaTerminal() ? 'mapda' : 'maapp')

/** What every login tells about this device. */
export function loginClient(): LoginClient {
  const system = systemInfo()
  return { channel: clientChannel(), clientCode: system.deviceId, deviceInfo: { systemInfo: JSON.stringify(system) } }
}

export const bindPhoneApple = (body: PhoneProof) => requestClient.post<string>(bindPhonePath, body)

/** Answers the token of the account that the phone was just bound to. */
export const switchLogin = () => requestClient.post<string>(loginSwitchPath)

export const registerWechatQuickLogin = (body: WechatRegistration) =>
  requestClient.post<string>(wechatQuickLoginRegisterPath, { ...body, ...loginClient(), opMode: false })

export const registerPhone = (body: PhoneRegistration) => requestClient.post(phoneRegisterPath, { ...body, channel: clientChannel() })

export const checkPhoneRegistered = (phone: string) => requestClient.post<boolean>(phoneRegisterCheckPath, { phone })

export const updateUserInfo = (body: { avatar: string } | { nick: string }) => requestClient.post(userInfoUpdatePath, body)

export const cancelQrLogin = (key: string, tempToken: string | null = null) => requestClient.post(loginQrcodeCancelPath, { key, tempToken })

export const registerClientBySms = (body: PhoneProof) =>
  requestClient.post(registerClientBySmsPath, { ...body, channel: clientChannel(), clientCode: systemInfo().deviceId })
