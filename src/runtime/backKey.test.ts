import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pressBackKey } from './backKey'
import { navigateTo, pageStack, redirectTo, reLaunch, stackDepth, topPage, useLoaders } from './stack'
import { waiting } from './testing/openPage'
import { endToast, shownToast } from './toast'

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

/** From now on the script of this page comes, or fails, when the test says so. */
function holdScript() {
  const script = waiting<{ default: object }>()
  useLoaders({ './pages/user/account/account.vue': () => script.promise }, async () => ({ default: {} }))
  return script
}

test('while the page is still on its way out, it gets every press', async () => {
  const script = holdScript()
  void redirectTo('/pages/user/account/account')
  await press(0, 1000)
  script.answer({ default: {} })
  await vi.advanceTimersByTimeAsync(0)
  expect(pageStack()).toHaveLength(3)
})

test.each<[string, (script: ReturnType<typeof holdScript>) => void]>([
  ['comes', ({ answer }) => answer({ default: {} })],
  ['fails', ({ fail }) => fail(new Error('no network'))],
])(
  'a press ends the opening of a page that is on its way, and nothing else; a script that then %s late is not heard of',
  async (_how, end) => {
    const script = holdScript()
    const opening = navigateTo('/pages/user/account/account').catch(() => 'failed')
    const next = navigateTo('/pages/user/info/info', { opened: 'next' })
    await vi.advanceTimersByTimeAsync(1000)
    const below = topPage()!
    expect(await press(0, 150), 'the next one opens at once').toBe(-1)
    expect([await opening, below.busyCalls.length]).toEqual(['failed', 0])
    await next
    endToast()
    end(script)
    await vi.advanceTimersByTimeAsync(0)
    expect([topPage()!.query, shownToast.value]).toEqual([{ opened: 'next' }, undefined])
    expect(await press(400)).toBe(1)
    expect(topPage()).toBe(below)
  },
)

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
