// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { freshApp, reply, shownText, type FakeServer } from '@/common/testing/freshApp'
import type { HttpAnswer } from '@/device/http'

let server: FakeServer
/**
 * Both modules are imported anew in `beforeEach`, once `freshApp` has run. At the top of the file
 * only their types are used.
 */
let auth: typeof import('./auth')
let runtime: typeof import('@/runtime')

const login = 'pages/main/login/login'
const home = 'pages/main/tabbar/index/index'
/**
 * The spaces around the number are deliberate: the remembered number must come out trimmed. The
 * empty avatar must lead to the default picture.
 */
const user = { name: '王建国', phone: ' 13800000001 ', avatar: '' }
const known = reply({ userInfo: user, orgInfo: { orgId: 1 }, opMode: true })
const offline = (): HttpAnswer => {
  throw { errMsg: 'request:fail' }
}

const routes = () => runtime.pageStack().map(({ route }) => route)
/**
 * One second covers the 300 ms before the home page opens and the zero timeouts after it, but not
 * the 5 s after which tapped notifications stop waiting for the rights.
 */
const afterwards = () => vi.advanceTimersByTimeAsync(1000)

beforeEach(async () => {
  vi.useFakeTimers()
  server = freshApp()
  auth = await import('./auth')
  runtime = await import('@/runtime')
  // The page on top matters: with the login page there, a refused user record clears the store
  // directly instead of going through `endSession`.
  await runtime.reLaunch(`/${login}`)
})

describe('after a login', () => {
  test('the home tab opens, and the device remembers the phone number', async () => {
    // Stored first, so that the empty value expected below proves its removal.
    runtime.setStorage('NeedSaveTerminalInfo', 'false')
    server.answer = () => known
    auth.onLoginSuccess('new')
    await afterwards()
    expect(routes()).toEqual([home])
    expect(auth.getUserInfo()).toMatchObject({ name: '王建国', avatar: '/static/images/tabbar/user/head/2023041001.png' })
    expect([auth.getRememberedPhone(), runtime.getStorage('opMode'), runtime.getStorage('NeedSaveTerminalInfo')]).toEqual([
      '13800000001',
      true,
      '',
    ])
  })

  test('for a user without a phone number the next step of the caller follows', async () => {
    // Without a phone number `enterHome` skips the home page, and `completeLogin` calls `next`
    // instead of switching tabs.
    server.answer = () => reply({ userInfo: { ...user, phone: '', avatar: 'https://a/b.png' } })
    const next = vi.fn()
    auth.onLoginSuccess('new', next)
    await afterwards()
    expect(next).toHaveBeenCalledOnce()
    expect([routes(), auth.getUserInfo()?.avatar]).toEqual([[login], 'https://a/b.png!100!100'])
  })

  // The last column lists what is left of the calling number and of the cars, in this order.
  test.each([
    ['the same user keeps the own calling number and the own cars', '13800000001', 1, ['1390001', '浙A12345']],
    ['another user has neither', '13800000002', 2, ['', '']],
    ['another account with the same phone number does not take over the calling number', '13800000001', 2, ['', '浙A12345']],
  ])('%s', async (_case, phone, opId, kept) => {
    const logIn = async (userInfo: object) => {
      server.answer = () => reply({ userInfo })
      auth.onLoginSuccess('new')
      await afterwards()
    }
    await logIn({ ...user, opId: 1 })
    runtime.setStorage('voice_syh_caller', '1390001')
    runtime.setStorage('history_plates', '浙A12345')
    // The third case logs in without a logout. The former record is then still stored, and its
    // different `opId` removes the calling number but not the cars. In the second case the logout
    // keeps both, and the login with another phone number removes them.
    if (opId === 1 || phone !== '13800000001') auth.logoutLocally(auth.forgetUser)
    await afterwards()
    await logIn({ ...user, phone, opId })
    expect(['voice_syh_caller', 'history_plates'].map((key) => runtime.getStorage(key))).toEqual(kept)
  })

  test('the calling number of an account is removed with the account, even if the same phone number logs in again', async () => {
    server.answer = () => known
    auth.onLoginSuccess('first')
    await afterwards()
    server.answer = () => reply({ userInfo: { ...user, phone: '13800000003', opId: 3 } })
    // Replaces the stored record without completing a login. The remembered number still ends in 1
    // while the record's number ends in 3, and this difference makes `forgetUser` remove the
    // calling number. The last login couldn't do so, because its number equals the remembered one.
    await auth.readUser()
    runtime.setStorage('voice_syh_caller', '1390003')
    auth.logoutLocally(auth.forgetUser)
    await afterwards()
    server.answer = () => known
    auth.onLoginSuccess('second')
    await afterwards()
    expect(runtime.getStorage('voice_syh_caller')).toBe('')
  })

  test.each([
    ['no network', offline, '登录失败，请检查网络后重试'],
    ['a server error', () => ({ statusCode: 500, data: null }), '服务调用失败'],
    ['a refusal', () => reply(null, '2001', '账号已停用'), '账号已停用'],
    ['a reply that names no user', () => reply({}), '登录失败，请检查网络后重试'],
  ])('%s while the user record loads: a toast is shown, and no user is logged in', async (_name, answer, text) => {
    server.answer = answer
    auth.onLoginSuccess('new')
    // Advancing by 0 ms lets the pending promises finish while hardly any time passes for the
    // toast.
    await vi.advanceTimersByTimeAsync(0)
    expect([await shownText(), auth.getToken(), routes()]).toEqual([text, '', [login]])
  })

  /** Logs in with a new token each time. */
  const logIn = () => auth.onLoginSuccess(String(Date.now()))
  // The home tab stores the rights when the server has sent them.
  const learnRights = async () => (await import('@/common/apps/rights')).storeUserApps([])
  // Lets the 5 s limit of `openTapped` run out.
  const waitInVain = () => vi.advanceTimersByTimeAsync(5000)
  const logOut = () => auth.logoutLocally()
  const tapNotification = async () => {
    const { phone } = await import('@/device/browser/phone')
    phone.push({ type: 'click', data: { payload: { url: '/pages/main/tabbar/message/index', urlType: 'navigateTo' } } })
  }
  // The tap comes before, between or after the logins, and must survive until somebody is logged
  // in. In the fourth case the 5 s timer of the ended login fires while nobody is logged in, yet
  // the page must still open after the next login.
  test.each([
    ['after two logins', [logIn, logIn, learnRights, tapNotification]],
    ['before the first login', [tapNotification, logIn, learnRights]],
    ['after a logout', [logIn, learnRights, logOut, tapNotification, logIn]],
    ['after a logout before the rights were known', [logIn, logOut, tapNotification, waitInVain, logIn, learnRights]],
    ['if the rights never arrive', [tapNotification, logIn, waitInVain]],
  ])('a tapped notification opens its page above the home tab: %s', async (_when, steps) => {
    server.answer = () => known
    for (const step of steps) {
      await step()
      // The pause completes each step before the next one, and moves the clock so that every login
      // gets a different token.
      await afterwards()
    }
    expect(routes()).toEqual([home, 'pages/main/tabbar/message/index'])
  })
})

describe('at the next start', () => {
  // Both callbacks report to one mock, so a single call proves that exactly one of them ran.
  // Returns the outcome, the token that is left and the lowest page.
  const restore = async () => {
    const outcome = vi.fn()
    auth.restoreSession(
      () => outcome('valid'),
      () => outcome('invalid'),
    )
    await afterwards()
    expect(outcome).toHaveBeenCalledOnce()
    return [outcome.mock.calls[0][0], auth.getToken(), routes()[0]]
  }

  // Only replies that say something about the user end the session. Lost requests, server errors
  // and an empty body leave the token, and the stored record then opens the home tab.
  test.each([
    ['no network', offline, ['valid', 'kept', home]],
    ['a gateway error', () => ({ statusCode: 502, data: null }), ['valid', 'kept', home]],
    ['a server error in an envelope', () => ({ ...reply(null, '9999', '服务异常'), statusCode: 500 }), ['valid', 'kept', home]],
    ['an empty body', () => ({ statusCode: 200, data: '' }), ['valid', 'kept', home]],
    ['a reply that names no user', () => reply({}), ['invalid', '', login]],
    ['a refusal', () => reply(null, '2001', '账号已停用'), ['invalid', '', login]],
    ['an expired login', () => ({ statusCode: 302, data: null }), ['invalid', '', login]],
  ])('with %s', async (_name, answer, expected) => {
    auth.setToken('kept')
    runtime.setStorage('userInfo', user)
    server.answer = answer
    expect(await restore()).toEqual(expected)
  })

  test('after a switch of account in the last run, no data of the former account is left', async () => {
    auth.setToken('kept')
    runtime.setStorage('userInfo', { ...user, opId: 1 })
    const keys = ['voice_syh_caller', 'APP_USER_FUNC_INFO', 'noReadCount', 'GlobalCommunityInfo', 'cameraWatermarkInfo']
    for (const key of keys) runtime.setStorage(key, 'former')
    // Only the user record gets a reply. All other requests fail, so none of their replies can
    // fill the removed keys again.
    server.answer = (call) => (JSON.stringify(call).includes('/user/info') ? reply({ userInfo: { ...user, opId: 3 } }) : offline())
    await restore()
    expect(keys.map((key) => runtime.getStorage(key))).toEqual(keys.map(() => ''))
  })

  test.each([
    ['are removed if an administrator has moved the account to another organisation', 2, ''],
    ['are kept while the organisation stays the same', 1, 'former'],
  ])('the chosen community and the watermarks %s', async (_case, orgId, kept) => {
    // Neither record has an `opId`, so only the organisation can make the two identities differ.
    auth.setToken('kept')
    runtime.setStorage('userInfo', { ...user, orgId: 1 })
    const keys = ['GlobalCommunityInfo', 'cameraWatermarkInfo']
    for (const key of keys) runtime.setStorage(key, 'former')
    server.answer = () => reply({ userInfo: { ...user, orgId } })
    await auth.readUser()
    expect(keys.map((key) => runtime.getStorage(key))).toEqual([kept, kept])
  })

  test('on a line where nothing gets through, a known user waits 10 s for the home tab', async () => {
    auth.setToken('kept')
    runtime.setStorage('userInfo', user)
    // Each request fails only when its own timeout has passed, so the test measures the timeout
    // that `restoreSession` sets.
    server.answer = ({ timeout }) => new Promise((_, fail) => setTimeout(() => fail({ errMsg: 'request:fail timeout' }), timeout))
    const valid = vi.fn()
    auth.restoreSession(valid)
    // 10 s for the request and 300 ms for opening the home page fit into 11 s. A second request of
    // the same length would not.
    await vi.advanceTimersByTimeAsync(11_000)
    expect(valid).toHaveBeenCalledOnce()
  })

  test('without a network and without a user record the login is kept for the next start', async () => {
    auth.setToken('kept')
    server.answer = offline
    // Without a stored record there is nobody to show the home tab to, but a lost request isn't a
    // refusal, so the token stays.
    expect(await restore()).toEqual(['invalid', 'kept', login])
  })

  test('without a token the store is emptied', async () => {
    runtime.setStorage('userInfo', user)
    // `restoreSession` clears the store and reports at once here, before any request for the user
    // record.
    expect(await restore()).toEqual(['invalid', '', login])
    expect(auth.getUserInfo()).toBeUndefined()
  })
})

test('a response about the former account does not bring its name back', async () => {
  const { notePersonSwitch } = await import('./session')
  auth.setToken('same')
  server.answer = async () => {
    // The token stays the same, so only this note can tell that the response belongs to the former
    // account.
    notePersonSwitch()
    runtime.setStorage('userInfo', { name: '李敏' })
    return known
  }
  const heard = vi.fn()
  await auth.refreshUserInfo(heard, heard)
  // Neither callback may run: the caller belongs to the former account too.
  expect([auth.getUserInfo()?.name, heard.mock.calls]).toEqual(['李敏', []])
})

test.each([
  ['a success', known],
  ['a refusal', reply(null, '2001', '账号已停用')],
])('a late response to an old session changes nothing: %s', async (_name, late) => {
  auth.setToken('old')
  server.answer = async () => {
    // The session changes while the request is under way. Neither the success nor the refusal may
    // then touch the new token or the new record.
    auth.setToken('new')
    runtime.setStorage('userInfo', { name: '李敏' })
    return late
  }
  const heard = vi.fn()
  await auth.refreshUserInfo(heard, heard)
  expect([auth.getToken(), auth.getUserInfo()?.name, heard.mock.calls]).toEqual(['new', '李敏', []])
})
