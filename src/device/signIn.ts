/** Both reject with {errCode, errMsg}: WeChat -1002 when it isn't installed, Apple 1001 when the user cancels. */
export interface SignInFailure { errCode: number; errMsg: string }
export interface WechatAnswer { code?: string }
export interface AppleAnswer {
  user: string
  fullName?: { familyName?: string; giveName?: string; givenName?: string }
  email?: string
  authorizationCode?: string
  identityToken?: string
  realUserStatus?: number
}

export function wechatInstalled(): boolean { return true }
/** The sign-in services of this phone: "weixin", "apple". */
export async function signInProviders(): Promise<string[]> { return ['weixin'] }
export async function signInWithWechat(): Promise<WechatAnswer> { throw new Error('not built yet') }
export async function signInWithApple(): Promise<AppleAnswer> { throw new Error('not built yet') }
