// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { computed } from 'vue'
import { freshApp, reply, shownText, type FakeServer } from '@/common/testing/freshApp'

let server: FakeServer
let rights: typeof import('./rights')
let runtime: typeof import('@/runtime')

/**
 * `rest` is spread last, so a test can override any default, as `vote` does with `auth: false` and
 * `wj` with null lists.
 */
const app = (code: string, rest = {}) => ({ code, name: code, icon: '', auth: true, menus: [], func: [], ...rest })
const grant = [
  app('vote', {
    auth: false,
    func: [{ code: 'add', auth: true }],
    menus: [{ code: 'vote.statistics.voteResult', auth: true, func: [{ code: 'add', auth: false }] }],
  }),
  app('wj', { menus: null, func: null }),
]

beforeEach(async () => {
  // Comes before the imports, because `rights.ts` already sets up its stored list while it loads.
  server = freshApp()
  rights = await import('./rights')
  runtime = await import('@/runtime')
  rights.storeUserApps(grant)
})

test('apps, menus and functions are told apart', () => {
  const { $showMenu, $authMenu, $showFunc, $authFunc } = rights
  const shown = ['vote', 'vote.statistics', 'vote.statistics.voteResult', 'wj.writeRecord', 'eval'].map((code) => $showMenu(code))
  // "vote" is shown although its `auth` is false. "vote.statistics" isn't, since a menu must match
  // by its whole code and the grant only holds the longer one. "wj" has null for its menus, which
  // counts as none.
  expect(shown).toEqual([true, false, true, false, false])
  expect([$authMenu('vote', false), $authMenu('vote.statistics.voteResult', false)]).toEqual([false, true])
  expect([$showFunc('vote', 'add'), $showFunc('vote.statistics.voteResult', 'add'), $showFunc('wj', 'add')]).toEqual([true, true, false])
  // The function's own `auth` decides alone: "add" is allowed in "vote" even though the app itself
  // is not.
  expect([$authFunc('vote', 'add'), $authFunc('vote.statistics.voteResult', 'add', false)]).toEqual([true, false])
})

test('a menu or function without a grant is not allowed', () => {
  const { $authMenu, $authFunc } = rights
  expect([
    $authMenu('eval', false),
    $authMenu('vote.unknown', false),
    $authFunc('vote', 'unknown', false),
    $authFunc('eval', 'add', false),
  ]).toEqual([false, false, false, false])
})

test('a response without apps removes all apps', () => {
  // The second group has no `apps` and adds nothing, so the two apps of the first remain.
  rights.storeGrant({ groups: [{ name: '', apps: grant }, { name: '' }] })
  expect(rights.getUserApps()).toHaveLength(2)
  rights.storeGrant({ groups: null })
  expect([rights.getUserApps(), rights.$showMenu('vote')]).toEqual([[], false])
})

test('a check shows "无权限" if the right is missing, unless the caller turns the toast off', async () => {
  // The silent check has to come first: once a toast is up, nothing would show that this call
  // stayed quiet.
  rights.$authFunc('vote', 'delete', false)
  expect(await shownText()).toBeUndefined()
  rights.$authMenu('vote')
  expect(await shownText()).toBe('无权限')
})

test('an open page updates after a new grant', () => {
  const shown = computed(() => rights.$showMenu('eval'))
  expect(shown.value).toBe(false)
  // A computed value is cached until something reactive that it read changes. Here that is the
  // version counter, which each stored grant raises; the storage itself isn't tracked.
  rights.storeUserApps([app('eval')])
  expect(shown.value).toBe(true)
})

test("opening an app's entry page refreshes its rights without delaying the page", async () => {
  rights.installAppMenuInterceptor()
  await runtime.reLaunch('/pages/main/login/login')
  // Replaced by the promise's `resolve` when the request arrives, so that the test can hold the
  // reply back.
  let answer: (value: ReturnType<typeof reply>) => void = () => undefined
  server.answer = () =>
    new Promise((resolve) => {
      answer = resolve
    })

  // With a parameter the address no longer equals the `url` in the registry, so no request is
  // sent.
  await runtime.navigateTo('/pages/workspace/vote/index/index', { from: 'home' })
  expect(server.requests).toHaveLength(0)
  await runtime.navigateTo('/pages/workspace/vote/index/index')
  expect(server.requests[0].url).toMatch(/\/sec\/ma\/user\/apps\/menu\/list\?appCode=vote$/)
  // The navigation has finished while the reply is still pending, and until then the old right
  // applies.
  expect(rights.$authMenu('vote', false)).toBe(false)
  answer(reply(app('vote')))
  await vi.waitFor(() => expect(rights.$authMenu('vote', false)).toBe(true))
  expect(rights.$showMenu('wj'), 'other apps stay').toBe(true)

  server.answer = () => reply(null)
  await runtime.navigateTo('/pages/workspace/survey/index')
  // Gives the refresh a turn to handle the reply. Without it, the check could pass before the
  // reply had any chance to change the list.
  await new Promise((resolve) => setTimeout(resolve))
  expect(
    rights.getUserApps().map(({ code }) => code),
    'a reply without an app changes nothing',
  ).toEqual(['vote', 'wj'])
})
