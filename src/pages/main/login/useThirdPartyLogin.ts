/*
 * Logs the user in through WeChat or Apple, with one sequence for both. A ThirdParty object holds
 * what differs between the services, and login takes it through the steps: claim the shared
 * process, have the service identify the user, send the answer to the server, and pass the reply
 * to a last step of the service's own. The busy state and the time limit live in the LoginProcess
 * that is passed in, so a login already running there keeps these from starting. Once started,
 * each way out has to reach finishLoginProcessing, or later logins are turned away as busy.
 */
import { loginByApple, loginByWechat, type WechatLoginReply } from '@/common/api/account'
import { loginClient } from '@/common/utils/auth'
import type { ReplyEnvelope } from '@/common/utils/request'
import type { AppleAnswer, PlatformFailure, WechatAnswer } from '@/device/contract'
import { signInProviders, signInWithApple, signInWithWechat } from '@/device/signIn'
import { navigateTo, toast, usePageTimer } from '@/runtime'
import { enterApp } from './enterApp'
import { getSafeLoginError, recordLoginTrace } from './loginTraces'
import type { LoginProcess } from './useLoginProcess'

/** Service of another company that identifies the user. */
interface ThirdParty<Answer, Reply> {
  flow: 'wechat' | 'apple'
  provider: 'weixin' | 'apple'
  signIn: () => Promise<Answer>
  /** Returns the reason why an answer can't be used, or an empty text. */
  refusal: (answer: Answer) => string
  send: (answer: Answer) => Promise<ReplyEnvelope<Reply>>
  /** Returns the part of the answer that goes into the traces. */
  traced?: (answer: Answer) => object
  texts: {
    missing: string
    unavailable: string
    signInFailed: (errCode: number) => string
    fallback: string
  }
}

const wechat: ThirdParty<WechatAnswer, WechatLoginReply> = {
  flow: 'wechat',
  provider: 'weixin',
  signIn: signInWithWechat,
  refusal: ({ code }) => (code ? '' : '微信授权失败，请重试'),
  // The code is present here, because authorise passes on no answer that refusal has turned down.
  send: ({ code }) => loginByWechat({ ...loginClient(), opMode: false, code: code! }),
  traced: ({ code }) => ({ hasCode: Boolean(code) }),
  texts: {
    missing: '当前设备不支持微信登录',
    unavailable: '微信授权服务不可用，请重试',
    signInFailed: (errCode) => (errCode === -1002 ? '检测到未安装微信客户端' : '唤起微信客户端失败'),
    fallback: '微信登录失败，请检查网络后重试',
  },
}

const apple: ThirdParty<AppleAnswer, string> = {
  flow: 'apple',
  provider: 'apple',
  signIn: signInWithApple,
  // Only the value 0 refuses. A missing status is let through.
  refusal: ({ realUserStatus }) => (realUserStatus === 0 ? '您无法使用appleId登录' : ''),
  // The fields of fullName are spread into the request itself; if it is undefined, the spread adds
  // nothing.
  send: ({ user, fullName, email, authorizationCode, identityToken, realUserStatus }) =>
    loginByApple({ ...loginClient(), openId: user, ...fullName, email, authorizationCode, identityToken, realUserStatus }),
  texts: {
    missing: '请使用其它方式登录',
    unavailable: '授权请求失败，请重新尝试',
    signInFailed: (errCode) => (errCode === 1001 ? '您已取消授权请求' : '授权请求失败，请重新尝试'),
    fallback: 'Apple 登录失败，请检查网络后重试',
  },
}

const bindPhonePage = '/pages/main/register/bindPhone'
const sendingTitle = '登录中'
/** Time for which a WeChat user can read the progress text before the app opens. */
const WELCOME_MS = 1500

export function useThirdPartyLogin({
  startLoginProcessing,
  updateLoginLoading,
  finishLoginProcessing,
  startAuthAttempt,
  endAuthAttempt,
  requestLogin,
  handleLoginSyncError,
}: LoginProcess) {
  const wait = usePageTimer()

  /** Asks the other service to identify the user. Returns undefined after a failure, which the user has been told. */
  async function authorise<Answer, Reply>({
    flow,
    provider,
    signIn,
    refusal,
    traced,
    texts,
  }: ThirdParty<Answer, Reply>): Promise<Answer | undefined> {
    // Turns false when the time limit ends the login, so it is asked again after each wait.
    const isActive = startAuthAttempt(flow)

    function giveUp(text: string) {
      finishLoginProcessing(flow)
      void toast(text)
    }

    // Gives undefined for a failure and for an outcome that comes too late. The late one gets no
    // toast and ends nothing: the timeout has done both, and a newer login may be running by then.
    async function answerOf<Given>(question: Promise<Given>, failedStep: string, textOf: (errCode: number) => string) {
      try {
        const answer = await question
        return isActive() ? answer : undefined
      } catch (error) {
        if (!isActive()) return
        recordLoginTrace(`${flow}:${failedStep}`, getSafeLoginError(error))
        giveUp(textOf((error as PlatformFailure).errCode))
      }
    }

    const providers = await answerOf(signInProviders(), 'provider-fail', () => texts.unavailable)
    if (!providers) return
    recordLoginTrace(`${flow}:provider-success`, flow === 'wechat' ? { providers } : {})
    if (!providers.includes(provider)) {
      recordLoginTrace(`${flow}:provider-not-found`)
      return void giveUp(texts.missing)
    }
    const answer = await answerOf(signIn(), 'authorize-fail', texts.signInFailed)
    if (!answer) return
    recordLoginTrace(`${flow}:authorize-success`, traced?.(answer))
    const reason = refusal(answer)
    if (reason) return void giveUp(reason)
    // The time limit covers the service only. Left running, it could end the process while the
    // server still handles the login. The process itself stays busy.
    endAuthAttempt()
    return answer
  }

  async function login<Answer, Reply>(party: ThirdParty<Answer, Reply>, letIn: (reply: Reply) => void): Promise<void> {
    const { flow, send, texts } = party
    if (!startLoginProcessing(flow, '授权中')) return
    try {
      const answer = await authorise(party)
      if (!answer) return
      updateLoginLoading(sendingTitle)
      // An undefined reply needs no clean-up here, since requestLogin has already ended the
      // process and dealt with the failure.
      const reply = await requestLogin(flow, { send: () => send(answer), fallback: texts.fallback })
      if (reply) letIn(reply)
    } catch (error) {
      handleLoginSyncError(flow, error)
    }
  }

  const doWxLogin = () =>
    login(wechat, ({ hasRegister, token, thirdId }) => {
      if (hasRegister) {
        // The process stays busy during this delay, so no second login can start. The callback
        // runs after login has returned, outside its catch.
        wait(() => {
          finishLoginProcessing('wechat')
          enterApp(token, { title: sendingTitle })
        }, WELCOME_MS)
      } else {
        // An account that isn't registered gets no enterApp: the token goes unused, and thirdId
        // goes to the binding page.
        finishLoginProcessing('wechat')
        void navigateTo(bindPhonePage, { type: 'wechat', bindId: thirdId })
      }
    })

  const doAppleLogin = () =>
    login(apple, (token) => {
      finishLoginProcessing('apple')
      enterApp(token, { title: sendingTitle, whoLacksPhone: () => void navigateTo(bindPhonePage, { type: 'apple' }) })
    })

  return { doWxLogin, doAppleLogin }
}
