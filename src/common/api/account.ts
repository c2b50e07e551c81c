// Login, and the account of the user. More of these requests are in `utils/auth`, such as those that send data about the device.
import { loginRequestConfig, requestClient, type RequestConfig, silentRequestConfig } from '@/common/utils/request'

// --- Login

export const directLoginPath = '/sec/login/direct/ma'
export const wechatQuickLoginPath = '/sec/login/wechat/quick/ma'
export const appleQuickLoginPath = '/sec/login/apple/quick/ma'
export const logoutPath = '/sec/logout/ma'
export const loginSwitchPath = '/sec/login/ma/switch'
export const userInfoPath = '/sec/ma/user/info'
export const pushRegisterPath = '/advice/device/unipush/register'

/** Data about the device that logs in. */
export interface LoginClient {
  /** "mapda" on a PDA terminal, "maapp" on a phone. */
  channel: string
  /** The device id. */
  clientCode: string
  /** The system information as JSON text. */
  deviceInfo: { systemInfo: string }
}

export interface DirectLogin extends LoginClient {
  phone: string
  /** MD5 digest in lower-case hexadecimal digits. */
  password: string
}

export interface WechatLogin extends LoginClient {
  opMode: false
  /** WeChat's authorisation code. */
  code: string
}

export interface WechatLoginReply {
  /** False: the WeChat account has no user yet. `thirdId` identifies it when the user binds a phone. */
  hasRegister: boolean
  token: string
  thirdId: string
}

export interface AppleLogin extends LoginClient {
  /** The Apple user id. */
  openId: string
  familyName?: string
  giveName?: string
  givenName?: string
  email?: string
  authorizationCode?: string
  identityToken?: string
  realUserStatus?: number
}

/** Returns the login token. If the server doesn't know the device, the reply has code "1000" and `data` holds the account's phone. */
export const loginDirectly = (body: DirectLogin) => requestClient.post<string>(directLoginPath, body, loginRequestConfig)
export const loginByWechat = (body: WechatLogin) => requestClient.post<WechatLoginReply>(wechatQuickLoginPath, body, loginRequestConfig)
export const loginByApple = (body: AppleLogin) => requestClient.post<string>(appleQuickLoginPath, body, loginRequestConfig)
export const logout = () => requestClient.post(logoutPath)

// --- The user record

export interface UserInfo {
  /** Empty for a user who came by Apple or WeChat and has bound no phone yet. */
  phone: string
  maskPhone: string
  name: string
  nick: string
  avatar: string
  opId: number
  opCode: string
  orgId: number
  orgName: string
  parentOrgType: number
}

export interface OrgInfo {
  orgId: number
  orgName: string
  channelType: number | string
  parentOrgType: number
}

export interface UserRecord {
  userInfo: UserInfo
  orgInfo: OrgInfo
  /** True if the user acts for an organisation, false for a volunteer. */
  opMode: boolean
}

export const fetchUserRecord = (config?: RequestConfig) =>
  requestClient.get<UserRecord>(userInfoPath, { isSensitive: false }, { ...config, ...silentRequestConfig })
/** Registers this phone for push messages to the user. */
export const registerPushDevice = (body: { pushClientId: string; uniDeviceId: string }) =>
  requestClient.post(pushRegisterPath, body, silentRequestConfig)

// --- Registration, phone binding and a new device

export const phoneRegisterPath = '/sec/phone/register'
export const phoneRegisterCheckPath = '/sec/phone/register/check'
export const wechatQuickLoginRegisterPath = '/sec/wechat/quicklogin/register'
export const bindPhonePath = '/sec/bind/phone/ma'
export const registerClientBySmsPath = '/sec/ma/register/client/bysms'
export const userPwdChangePath = '/sec/ma/user/pwd/change'

/** Proves that a phone number is the user's own. `checkCode` is the id of the SMS, `validCode` the digits that the user typed. */
export interface SmsProof {
  checkCode: string
  validCode: string
}

export interface PasswordPair {
  /** MD5 digest. */
  password: string
  /** The password itself, encoded so that the server can read it. */
  encrypt: string
}

export interface PhoneRegistration extends SmsProof, PasswordPair {
  nick: string
  phone: string
}

export interface WechatRegistration {
  phoneNum: string
  smsId: string
  verificationCode: string
  /** `thirdId` of the WeChat login. */
  wechatId: string
}

export interface PhoneProof extends SmsProof {
  phone: string
}

export interface ForgottenPasswordChange extends PhoneProof, PasswordPair {
  changeOp: false
  /** Also change the password of the user's accounts in other systems, such as the one for owners' committees. */
  syncModify: boolean
}

export const changeForgottenPassword = (body: ForgottenPasswordChange) => requestClient.post(userPwdChangePath, body)

// --- Login by QR code: a terminal shows the code, and a phone that is logged in confirms the login

export const loginQrcodeCaptchaPath = '/sec/login/qrcode/captcha'
export const loginQrcodeStatusPath = '/sec/login/qrcode/status'
export const loginQrcodePreconfirmPath = '/sec/login/qrcode/preconfirm'
export const loginQrcodeConfirmPath = '/sec/login/qrcode/confirm'
export const loginQrcodeCancelPath = '/sec/login/qrcode/cancel'

interface QrLoginTerminal {
  /** Same value as `channel` in `LoginClient`. */
  source: string
  /** The device id. */
  uid: string
}

export interface QrLoginStatus {
  /** 1 waits for a scan, 2 scanned, 3 confirmed, -1 no longer valid. */
  status: number
  phone: string
  avatar: string
  token: string
}

export const fetchQrLoginKey = (query: QrLoginTerminal) => requestClient.get<{ key: string }>(loginQrcodeCaptchaPath, query)
export const fetchQrLoginStatus = (query: QrLoginTerminal & { key: string }) =>
  requestClient.get<QrLoginStatus>(loginQrcodeStatusPath, query, silentRequestConfig)
export const preconfirmQrLogin = (body: { clientUid: string; key: string }) =>
  requestClient.post<{ status: number; tempToken: string }>(loginQrcodePreconfirmPath, body)
export const confirmQrLogin = (body: { clientUid: string; tempToken?: string }) =>
  requestClient.post<{ status: number }>(loginQrcodeConfirmPath, body)

// --- Scan to authorise another system

export const authQrcodePreconfirmPath = '/sec/auth/qrcode/preconfirm'
export const authQrcodeConfirmPath = '/sec/auth/qrcode/confirm'
export const authQrcodeCancelPath = '/sec/auth/qrcode/cancel'

export interface QrAuthRequest {
  /** -1: the code has expired. */
  status: number
  tempToken: string
  /** Text that names the requested permission. */
  desc: string
}

interface QrAuthLimit {
  /** How long the permission lasts: 0 for a single use, 1 for 5 minutes, 2 for 15, 3 for 30. */
  limit: number
}

/** A reply with the code "9993", "9994" or "9996" refuses the user; its `msg` gives the reason. */
export const preconfirmQrAuth = (body: { clientUid: string; key: string }) =>
  requestClient.post<QrAuthRequest>(authQrcodePreconfirmPath, body, { outlivesPage: true })
export const confirmQrAuth = (body: { clientUid: string; tempToken?: string } & QrAuthLimit) =>
  requestClient.post<{ status: number }>(authQrcodeConfirmPath, body)
export const cancelQrAuth = (key: string, tempToken?: string) => requestClient.post(authQrcodeCancelPath, { key, tempToken })

// --- The user's own account: profile and password

export const userInfoUpdatePath = '/sec/ma/user/info/update'
export const userPasswordCheckPath = '/sec/ma/user/password/check'
export const userPhonePwdChangePath = '/sec/ma/user/phone/pwd/change'
export const userRemovePath = '/sec/ma/user/remove'

export interface PasswordChange extends PasswordPair {
  /** Also change the password of the user's accounts in other systems, such as the one for owners' committees. */
  syncModify: boolean
}

/** Returns whether `password`, an MD5 digest, is the digest of the user's present password. */
export const isOwnPassword = (password: string) => requestClient.post<boolean>(userPasswordCheckPath, { password })
export const changeOwnPassword = (body: PasswordChange) => requestClient.post(userPhonePwdChangePath, body)
export const removeOwnAccount = () => requestClient.post(userRemovePath)
