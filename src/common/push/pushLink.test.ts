// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { freshApp } from '@/common/testing/freshApp'

/**
 * Loaded anew for each test, after `freshApp` has reset the modules. A static import would keep
 * the page stack of the first test.
 */
let openPushLink: typeof import('./pushLink').openPushLink
let runtime: typeof import('@/runtime')

beforeEach(async () => {
  freshApp()
  ;({ openPushLink } = await import('./pushLink'))
  runtime = await import('@/runtime')
  // The login page lies at the bottom of the stack, and `opened` leaves it out.
  await runtime.reLaunch('/pages/main/login/login')
})

const url = '/pages/main/tabbar/message/modules/msgDetail'
const opened = () =>
  runtime
    .pageStack()
    .slice(1)
    .map(({ query }) => query)
/** Waits until the page stack has finished its earlier tasks: the stack does one task at a time. */
const turnOver = () => runtime.navigateBack(0)

// Only the first ":" separates, so "12:30" and the address stay whole. A part without ":", such as
// "open", becomes a key with an empty text.
test.each([
  ['eventCode:7|time:2026-01-02 12:30', { eventCode: '7', time: '2026-01-02 12:30' }],
  ['link:https://a.cn/b?c=1&d=2|open', { link: 'https://a.cn/b?c=1&d=2', open: '' }],
  ['', {}],
  [undefined, {}],
])('the page receives the parameters as sent: %s', async (urlParams, query) => {
  openPushLink({ url, urlType: 'navigateTo', urlParams })
  await turnOver()
  expect(opened()).toEqual([query])
})

// The odd spellings lead to the same protected page, so the route must be compared after the path
// has been resolved. The relative one starts from the login page.
test.each([
  ['nothing', undefined],
  ['no address', { urlType: 'navigateTo' }],
  ['another way to open', { url, urlType: 'redirectTo' }],
  ['a tab', { url: '/pages/main/tabbar/user/user', urlType: 'navigateTo' }],
  ['a page behind a proof', { url: '/pages/user/settings/modules/changePassword?from=push', urlType: 'navigateTo' }],
  [
    'a page behind a proof, with an unusual spelling',
    { url: '//pages/./user/x/../settings/modules/changePassword/', urlType: 'navigateTo' },
  ],
  ['a page behind a proof, relative to the top page', { url: '../../user/settings/modules/changePassword', urlType: 'navigateTo' }],
  ['the login by a scanned code', { url: '/pages/main/login/qrcode', urlParams: 'code:1', urlType: 'navigateTo' }],
  ['a page that this version lacks', { url: '/pages/none', urlType: 'navigateTo' }],
])('%s opens nothing', async (_name, payload) => {
  openPushLink(payload)
  // `openPushLink` returns before its navigation is done, so an immediate check would find nothing
  // even if a page were about to open.
  await turnOver()
  expect(opened()).toEqual([])
})
