// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { freshApp, shownText } from './testing/freshApp'

const quits = async () => (await import('@/device/browser/phone')).phone.calls.filter(({ operation }) => operation === 'quit').length

async function start(kind: string) {
  freshApp(kind)
  const { setupAndroidBackFallback } = await import('./backKeyFallback')
  const runtime = await import('@/runtime')
  // Without a page on the stack, the handler would ignore the press.
  await runtime.reLaunch('/pages/main/login/login')
  setupAndroidBackFallback()
  // The second call must do nothing: a flag on the runtime object keeps the handler from being
  // registered twice.
  setupAndroidBackFallback()
  return runtime
}

beforeEach(() => {
  vi.useFakeTimers()
})

test('a second press within 2 s quits the app, a later press shows the hint again', async () => {
  const { pressBackKey } = await start('android')
  const press = () => {
    pressBackKey()
    // Equals the delay after which the handler reacts to a press.
    return vi.advanceTimersByTimeAsync(250)
  }
  await press()
  expect(await shownText()).toBe('再按一次退出应用')
  await vi.advanceTimersByTimeAsync(2000)
  // The reaction comes at least 2000 + 250 = 2250 ms after the first one, outside the window of
  // 2000 ms, so it only renews the hint. The next press follows 250 ms later and quits.
  await press()
  expect(await quits()).toBe(0)
  await press()
  expect(await quits()).toBe(1)
})

test('a press while a page is opening shows no hint', async () => {
  const { pressBackKey, navigateTo } = await start('android')
  const opening = navigateTo('/pages/main/register/register')
  // The handler notes the login page now. 250 ms later another page is on top, so it drops the
  // press.
  pressBackKey()
  await opening
  await vi.advanceTimersByTimeAsync(250)
  expect(await shownText()).toBeUndefined()
})

test('an iPhone has no back key', async () => {
  const { pressBackKey } = await start('ios')
  pressBackKey()
  await vi.advanceTimersByTimeAsync(250)
  expect(await shownText()).toBeUndefined()
})
