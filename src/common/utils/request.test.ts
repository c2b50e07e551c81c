// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, reply, shownText, type FakeServer } from '@/common/testing/freshApp'
import type { RequestFailure } from './request'

let server: FakeServer
let client: typeof import('./request')
let runtime: typeof import('@/runtime')

beforeEach(async () => {
  vi.useFakeTimers()
  server = freshApp()
  client = await import('./request')
  runtime = await import('@/runtime')
})

const failureOf = (call: Promise<unknown>): Promise<RequestFailure> =>
  call.then(
    () => expect.unreachable('the call succeeded'),
    (failure) => failure,
  )
const routes = () => runtime.pageStack().map(({ route }) => route)

test.each([
  ['a refusing reply code', 200, { code: '2001', msg: '余额不足' }, '余额不足', { code: '2001', __toastHandled: true }],
  ['a code that its page explains', 200, { code: '1000', msg: '设备未验证', data: '138' }, undefined, { code: '1000', data: '138' }],
  ['a refusal without a text', 200, { code: '2001' }, undefined, { code: '2001' }],
  ['the login page of a Wi-Fi', 200, '<html>', '网络异常，请检查网络后重试', { __isNetworkError: true }],
  ['a server error', 500, { msg: 'NullPointerException' }, '服务调用失败', { statusCode: 500, msg: '服务调用失败', __toastHandled: true }],
  ['a missing service', 404, { msg: '接口不存在' }, '接口不存在', { statusCode: 404, msg: '接口不存在', __toastHandled: true }],
  ['a gateway error without JSON', 502, 'Bad Gateway', '服务调用失败', { statusCode: 502, msg: '服务调用失败' }],
  ['an address that is too long', 414, '<html>', '内容过长，请删减后重试', { statusCode: 414, msg: '内容过长，请删减后重试' }],
  ['a head that is too long', 431, { msg: 'Request Header Fields Too Large' }, '内容过长，请删减后重试', { statusCode: 431 }],
])('%s rejects, with its toast', async (_name, statusCode, data, toast, expected) => {
  server.answer = () => ({ statusCode, data })
  const failure = await failureOf(client.requestClient.post('/a'))
  expect(failure).toMatchObject(expected)
  expect(await shownText()).toBe(toast)
  expect(Boolean(failure.__toastHandled)).toBe(toast !== undefined)
})

test('a 2xx response is judged by its reply code, and an empty response is a success without data', async () => {
  server.answer = () => ({ statusCode: 201, data: { code: '0000', data: 7 } })
  expect((await client.requestClient.post('/a')).data).toBe(7)
  server.answer = () => ({ statusCode: 204, data: '' })
  expect((await client.requestClient.post('/a')).data).toBeUndefined()
})

test('a silent request never shows a toast', async () => {
  for (const answer of [{ statusCode: 500, data: null }, reply(null, '2001', '余额不足')]) {
    server.answer = () => answer
    expect((await failureOf(client.requestClient.get('/a', {}, client.silentRequestConfig))).__toastHandled).toBeUndefined()
  }
  expect(await shownText()).toBeUndefined()
})

test('a load that gets lost shows no toast once another page covers its own', async () => {
  const { openPage } = await import('@/runtime/testing/openPage')
  let lose!: (failure: unknown) => void
  server.answer = () => new Promise((_, reject) => (lose = reject))
  const read = await openPage(runtime.useReads)
  const failure = failureOf(read(() => client.requestClient.get('/a')))
  await openPage(() => undefined)
  lose({ errMsg: 'request:fail timeout' })
  expect(await failure).toMatchObject({ __isNetworkError: true, __toastHandled: true })
  expect(await shownText()).toBeUndefined()
})

test('network failures show one toast in 2.5 s; pages may show the other failures themselves', async () => {
  server.answer = () => {
    throw { errMsg: 'request:fail timeout' }
  }
  const failures = await Promise.all([1, 2, 3].map(() => failureOf(client.requestClient.get('/a'))))
  expect(failures.map((failure) => failure.__toastHandled)).toEqual([true, undefined, undefined])
  expect(failures[1]).toMatchObject({ __isNetworkError: true, errMsg: 'request:fail timeout' })
  expect(await shownText()).toBe('网络请求超时，请稍后重试')

  server.answer = () => reply(null, '2001', '余额不足')
  await failureOf(client.requestClient.get('/a'))
  expect(await shownText(), 'reply codes are not held back').toBe('余额不足')

  vi.advanceTimersByTime(2500)
  server.answer = () => {
    throw { errMsg: 'request:fail' }
  }
  expect((await failureOf(client.requestClient.get('/a'))).__toastHandled).toBe(true)
})

test.each([
  ['an Android with a wrong clock', 'request:fail Chain validation failed', '请检查设备的日期和时间'],
  ['a host that is not found', 'request:fail Unable to resolve host "api.example.com"', '网络异常，请检查网络后重试'],
  ['a line that breaks during the handshake', 'request:fail connection closed', '网络异常，请检查网络后重试'],
  ['a Wi-Fi with a certificate of its own', 'request:fail Trust anchor for certification path not found.', '网络异常，请检查网络后重试'],
])('%s gets its own toast', async (_what, errMsg, toast) => {
  server.answer = () => {
    throw { errMsg }
  }
  expect(await failureOf(client.requestClient.get('/a'))).toMatchObject({ __isNetworkError: true })
  expect(await shownText()).toBe(toast)
})

test.each([
  ['after the toast of the success', '已提交', 'success', undefined, '网络异常，请检查网络后重试'],
  ['after the toast of the success, also without a tick', '提交成功', 'none', undefined, '网络异常，请检查网络后重试'],
  ['never, if a newer toast has replaced the toast of the success', '配置保存成功', 'success', '重新存证失败', undefined],
] as const)('the failure of a load after a success is shown %s', async (_when, done, icon, newer, later) => {
  const { loadWithToast } = await import('./requestFailures')
  server.answer = () => {
    throw { errMsg: 'request:fail' }
  }
  void runtime.toast(done, { icon })
  await failureOf(loadWithToast(() => client.requestClient.get('/a'), '加载失败'))
  if (newer) void runtime.toast(newer)
  expect(await shownText()).toBe(newer ?? done)
  vi.advanceTimersByTime(2000)
  expect(await shownText()).toBe(later)
})

test.each<[string, number, unknown]>([
  ['a request without a response is repeated', 1, '待审核'],
  ['no request is sent three times', 2, undefined],
])('in a look before a change %s', async (_what, losses, expected) => {
  let calls = 0
  server.answer = () => {
    if (++calls > losses) return reply('待审核')
    throw { errMsg: 'request:fail' }
  }
  const look = runtime.lookAt(async () => (await client.requestClient.get('/a')).data)
  expect([(await look).seen, calls, await shownText()]).toEqual([expected, 2, undefined])
})

test.each([
  [503, true],
  [429, true],
  [404, false],
])('a look that goes on after the status %i counts as failed: %s', async (statusCode, hasFailed) => {
  server.answer = () => ({ statusCode, data: null })
  const { failure } = await runtime.lookAt(() => client.requestClient.get('/a').catch(() => undefined))
  expect(Boolean(failure)).toBe(hasFailed)
})

test('only requests without a response are logged, the newest 80', async () => {
  server.answer = () => ({ statusCode: 500, data: null })
  await failureOf(client.requestClient.get('/answered'))
  expect(runtime.getStorage('request_diagnostic_logs')).toBe('')
  server.answer = () => {
    throw { errMsg: 'request:fail' }
  }
  for (let count = 1; count <= 81; count++) await failureOf(client.requestClient.get(`/${count}`))
  const logs = runtime.getStorage<{ path: string; errMsg: string }[]>('request_diagnostic_logs') || []
  expect([logs.length, logs[0].path, logs[79].path, logs[79].errMsg]).toEqual([80, '/2', '/81', 'request:fail'])
})

test('an expired login empties the store and leads to the login page, once for all running requests', async () => {
  const { setToken } = await import('./session')
  setToken('old')
  runtime.setStorage('userInfo', { name: '王' })
  await runtime.switchTab('/pages/main/tabbar/index/index')
  let relaunches = 0
  runtime.onStackChange(() => relaunches++)
  server.answer = () => ({ statusCode: 302, data: null })
  const failures = await Promise.all(Array.from({ length: 8 }, () => failureOf(client.requestClient.get('/a'))))
  expect(failures[7]).toMatchObject({ statusCode: 302, msg: '账号已过期，请重新登录' })
  await vi.waitFor(() => expect(routes()).toEqual(['pages/main/login/login']))
  expect([relaunches, runtime.getStorage('token'), runtime.getStorage('userInfo'), await shownText()]).toEqual([1, '', '', undefined])
})

test('a late response to an old session does not end the new session, and shows no toast', async () => {
  const { setToken } = await import('./session')
  setToken('old')
  await runtime.switchTab('/pages/main/tabbar/index/index')
  server.answer = async () => {
    setToken('new')
    return { statusCode: 302, data: null }
  }
  expect(await failureOf(client.requestClient.get('/a'))).toMatchObject({ statusCode: 302, __toastHandled: true })
  expect([runtime.getStorage('token'), routes()]).toEqual(['new', ['pages/main/tabbar/index/index']])
})

test.each([
  ['a refusal', reply(null, '2001', '积分余额不足')],
  ['a missing right', reply(null, '9993', '无权限')],
  ['a server error', { statusCode: 500, data: null }],
  ['no response', undefined],
])('%s is shown to the user who sent the request, never after the next login', async (_kind, answer) => {
  const { setToken } = await import('./session')
  setToken('old')
  server.answer = () => {
    setToken('new')
    if (answer) return answer
    throw { errMsg: 'request:fail' }
  }
  // Marked as handled, so that the page shows no toast either.
  expect(await failureOf(client.requestClient.post('/a'))).toMatchObject({ __toastHandled: true })
  expect(await shownText()).toBeUndefined()
})

test('a failed download is shown to the user who asked for it, never after the next login', async () => {
  const { setToken } = await import('./session')
  setToken('old')
  server.answer = () => ({ statusCode: 500, data: null })
  expect(await failureOf(client.requestClient.file('/a'))).toMatchObject({ statusCode: 500 })
  expect(await shownText()).toBe('获取失败')
  runtime.endToast()
  server.answer = () => {
    setToken('new')
    return { statusCode: 500, data: null }
  }
  expect(await failureOf(client.requestClient.file('/a'))).toMatchObject({ __toastHandled: true })
  expect(await shownText()).toBeUndefined()
})

test('values are sent escaped, and only undefined is left out', async () => {
  await client.requestClient.get('/a', { name: '一 & 二', all: null, none: undefined, page: 0, on: false, text: '' })
  expect(server.requests[0].url).toBe(`${location.origin}/a?name=${encodeURIComponent('一 & 二')}&all=null&page=0&on=false&text=`)
  expect(await client.requestClient.file('/f', { a: 1, b: 'x y&c' })).toBe(`${location.origin}/f?a=1&b=x%20y%26c`)
})
