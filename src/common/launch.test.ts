// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, reply } from './testing/freshApp'

beforeEach(() => {
  vi.useFakeTimers()
})

/**
 * Registers the mocks before `./launch` is imported, because `vi.doMock` affects only later
 * imports. `reLaunch` isn't awaited, so `onLaunch` runs while the login page is still being
 * opened.
 */
async function start(kind: string, { agreed = true } = {}) {
  const server = freshApp(kind)
  server.answer = () => reply({ userInfo: { phone: '13800000001' } })
  const closeSplash = vi.fn()
  const quitApp = vi.fn()
  vi.doMock('@/device/app', () => ({ closeSplash, quitApp }))
  vi.doMock('@/device/privacy', () => ({ privacyAgreed: () => agreed }))
  const runtime = await import('@/runtime')
  runtime.setStorage('token', 'stored')
  const { onLaunch } = await import('./launch')
  void runtime.reLaunch('/pages/main/login/login')
  onLaunch()
  // One second covers the 500 ms delay in `endLaunch` but not the 3000 ms fallback, so a closed
  // splash screen shows that `restoreSession` has finished.
  await vi.advanceTimersByTimeAsync(1000)
  vi.doUnmock('@/device/app')
  vi.doUnmock('@/device/privacy')
  return { server, closeSplash, quitApp, route: runtime.pageStack()[0].route, token: runtime.getStorage('token') }
}

test('with a stored login the home page opens under the splash screen', async () => {
  const { route, closeSplash, server } = await start('android')
  expect(route).toBe('pages/main/tabbar/index/index')
  expect(closeSplash).toHaveBeenCalled()
  expect(server.requests.map(({ url }) => url.replace(/.*\/\/[^/]+|\?.*/g, ''))).toEqual([
    '/sec/ma/user/info',
    '/advice/device/unipush/register',
  ])
})

test('a PDA terminal starts logged out', async () => {
  const { route, token, server } = await start('pda')
  expect([route, token, server.requests]).toEqual(['pages/main/login/login', '', []])
})

test('without consent the app quits and sends no request', async () => {
  const { quitApp, server, token } = await start('android', { agreed: false })
  // `onLaunch` returns at its first check, before any storage is touched, so the token survives.
  expect([quitApp.mock.calls.length, server.requests, token]).toEqual([1, [], 'stored'])
})
