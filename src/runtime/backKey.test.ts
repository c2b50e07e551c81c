/*
 * Checks the back key against a stack of four pages: a root and the three of `pages`. Fake timers
 * place each press exactly, because `pressBackKey` ignores presses until the way back has ended
 * and 300 ms more have passed. `press` counts closed pages, so a negative result means that pages
 * were opened.
 */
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

// The block on further presses is state of the module. Running its timer here keeps it from
// swallowing the first press of the next test.
afterEach(() => vi.runAllTimers())

/** Presses the back key at these times, in ms. Returns how many pages have closed. */
async function press(...times: number[]) {
  const before = stackDepth()
  for (const [index, time] of times.entries()) {
    // Times count from the start of the call, so 0, 150, 400 become steps of 0, 150 and 250 ms.
    await vi.advanceTimersByTimeAsync(time - (times[index - 1] ?? 0))
    pressBackKey()
  }
  await vi.advanceTimersByTimeAsync(0)
  return before - stackDepth()
}

// The press at 150 ms is dropped and doesn't prolong the block, so the one at 400 ms closes a
// second page.
test.each([
  ['twice within a moment', [0, 150], 1],
  ['twice, slowly', [0, 400], 2],
  ['three times, slowly at last', [0, 150, 400], 2],
])('a press right after another one is ignored: %s', async (_how, times, gone) => {
  expect(await press(...times)).toBe(gone)
})

/** Holds back the script of the account page until the test lets it arrive or fail. */
function holdScript() {
  const script = waiting<{ default: object }>()
  useLoaders({ './pages/user/account/account.vue': () => script.promise }, async () => ({ default: {} }))
  return script
}

test('while a page is still being replaced, a second press is ignored', async () => {
  const script = holdScript()
  void redirectTo('/pages/user/account/account')
  // The second press comes long after 300 ms, yet is dropped: the way back started by the first
  // one is still waiting for the script.
  await press(0, 1000)
  script.answer({ default: {} })
  await vi.advanceTimersByTimeAsync(0)
  expect(pageStack()).toHaveLength(3)
})

test.each<[string, (script: ReturnType<typeof holdScript>) => void]>([
  ['arrives', ({ answer }) => answer({ default: {} })],
  ['fails', ({ fail }) => fail(new Error('no network'))],
])(
  'a press cancels the opening of a page that is still loading, and nothing else; if the script %s later, nothing happens',
  async (_how, end) => {
    const script = holdScript()
    const opening = navigateTo('/pages/user/account/account').catch(() => 'failed')
    const next = navigateTo('/pages/user/info/info', { opened: 'next' })
    await vi.advanceTimersByTimeAsync(1000)
    const below = topPage()!
    // The first press cancels the loading page and the queued one opens, so the depth grows from 4
    // to 5. The second press must not close it.
    expect(await press(0, 150), 'the next one opens at once').toBe(-1)
    expect([await opening, below.busyCalls.length]).toEqual(['failed', 0])
    await next
    endToast()
    end(script)
    await vi.advanceTimersByTimeAsync(0)
    expect([topPage()!.query, shownToast.value]).toEqual([{ opened: 'next' }, undefined])
    // Waits 400 ms before pressing, so that the block has ended.
    expect(await press(400)).toBe(1)
    expect(topPage()).toBe(below)
  },
)

test('the second press of a double press leaves open what the first one has opened', async () => {
  const page = topPage()!
  const close = vi.fn()
  // `push` returns the new length, so the hook takes the press and leaves an overlay open.
  page.hooks.backPress.push(() => Boolean(page.overlays.push({ close })))
  await press(0, 150)
  expect(close).not.toHaveBeenCalled()
  // The press at 0 still falls within the block, 150 ms after the first one; the press 400 ms
  // later reaches the overlay.
  await press(0, 400)
  expect(close).toHaveBeenCalled()
})

test('hooks are called from the newest to the oldest, until a hook takes the press', async () => {
  const asked: string[] = []
  const answer = (name: string, taken: boolean) => () => {
    asked.push(name)
    return taken
  }
  topPage()!.hooks.backPress.push(answer('page', true), answer('part', true), answer('newest part', false))
  expect(await press(0)).toBe(0)
  expect(asked).toEqual(['newest part', 'part'])
})
