import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pressBackKey } from './backKey'
import { navigateTo, pageStack, reLaunch, stackDepth, topPage, useLoaders } from './stack'

const pages = ['/pages/user/info/info', '/pages/user/settings/settings', '/pages/user/issue/issue'] as const

beforeEach(async () => {
  vi.useFakeTimers()
  useLoaders({}, async () => ({ default: {} }))
  await reLaunch('/pages/main/tabbar/index/index')
  for (const page of pages) await navigateTo(page)
})

afterEach(() => vi.runAllTimers())

/** Presses the key at these times, in ms; gives how many pages went. */
async function press(...times: number[]) {
  const before = stackDepth()
  for (const [index, time] of times.entries()) {
    await vi.advanceTimersByTimeAsync(time - (times[index - 1] ?? 0))
    pressBackKey()
  }
  await vi.advanceTimersByTimeAsync(0)
  return before - stackDepth()
}

test.each([
  ['twice within a moment', [0, 150], 1],
  ['twice, slowly', [0, 400], 2],
  ['three times, slowly at last', [0, 150, 400], 2],
])('a press that comes too soon was meant for the page that has gone: %s', async (_how, times, gone) => {
  expect(await press(...times)).toBe(gone)
})

test('while the page is still on its way out, it gets every press', async () => {
  let loaded = () => {}
  useLoaders(
    { './pages/user/account/account.vue': () => new Promise((resolve) => (loaded = () => resolve({ default: {} }))) },
    async () => ({ default: {} }),
  )
  void navigateTo('/pages/user/account/account')
  await press(0, 1000)
  loaded()
  await vi.advanceTimersByTimeAsync(0)
  expect(pageStack()).toHaveLength(4)
})

test('the newest hook is asked first, and the first that takes the press ends the round', async () => {
  const asked: string[] = []
  const answer = (name: string, taken: boolean) => () => {
    asked.push(name)
    return taken
  }
  topPage()!.hooks.backPress.push(answer('page', true), answer('part', true), answer('newest part', false))
  expect(await press(0)).toBe(0)
  expect(asked).toEqual(['newest part', 'part'])
})
