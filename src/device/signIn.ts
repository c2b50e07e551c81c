import { phone, type SignInPlay } from './browser/phone'
import type { AppleAnswer, PlatformFailure, WechatAnswer } from './contract'
import { deviceFacts } from './deviceFacts'
import { inShell, shellHasPlugin } from './shell/bridge'

const wechatMissing: PlatformFailure = { errCode: -1002, errMsg: 'login:fail not installed' }

export const wechatInstalled = (): boolean => (inShell ? deviceFacts().wechatInstalled : phone.wechat?.installed !== false)

/** Returns the providers for signing in on this kind of phone. WeChat is listed even if it isn't installed. */
export async function signInProviders(): Promise<('weixin' | 'apple')[]> {
  const hasApple = deviceFacts().platform === 'ios' && (inShell ? shellHasPlugin('AppleSignIn') : phone.apple?.installed !== false)
  return hasApple ? ['weixin', 'apple'] : ['weixin']
}

export async function signInWithWechat(): Promise<WechatAnswer> {
  if (inShell) return (await import('./shell/wechat')).signInWithWechat()
  if (!wechatInstalled()) throw wechatMissing
  return playSignIn(phone.wechat, { code: 'known' })
}

/** Signs in with Apple. The user is always asked anew, even after an earlier sign-in. */
export async function signInWithApple(): Promise<AppleAnswer> {
  if (inShell) return (await import('./shell/apple')).signInWithApple()
  return playSignIn(phone.apple, { user: 'known', realUserStatus: 2 })
}

function playSignIn<Answer extends object>(play: SignInPlay<Answer> | undefined, usual: Answer): Promise<Answer> {
  const answer = play?.answer ?? usual
  if (answer === 'silent') return new Promise(() => undefined)
  return 'errCode' in answer ? Promise.reject(answer) : Promise.resolve(answer as Answer)
}
