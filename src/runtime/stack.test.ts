import { beforeEach, expect, test, vi } from 'vitest'
import { uncheckedAddress } from './address'
import { keepHandedOver } from './handOver'
import {
  addInterceptor,
  livingPages,
  navigateBack,
  navigateTo,
  type PageBelow,
  pageStack,
  redirectTo,
  reLaunch,
  rebuildFrom,
  setAppInFront,
  switchTab,
  topPage,
  useLoaders,
  wayBackFrom,
} from './stack'
import { shownToast } from './toast'

const home = 'pages/main/tabbar/index/index'
const user = 'pages/main/tabbar/user/user'
const info = 'pages/user/info/info'
const settings = 'pages/user/settings/settings'
const account = 'pages/user/account/account'
const broken = 'pages/user/issue/issue'

const routes = () => pageStack().map((page) => page.route)

/** Hooks that have run, each with the name that `listen` gave to its page. */
const heard: string[] = []
function listen(name: string) {
  const { hooks } = topPage()!
  hooks.show.push((why) => heard.push(`${name} show ${why}`))
  hooks.hide.push(() => heard.push(`${name} hide`))
  hooks.unload.push(() => heard.push(`${name} unload`))
}

beforeEach(async () => {
  useLoaders({ [`./${broken}.vue`]: () => Promise.reject(new Error('no network')) }, async () => ({ default: {} }))
  await reLaunch(`/${home}`)
  heard.length = 0
})

test('operations run in the order of their calls', async () => {
  void navigateTo(`/${info}`)
  void navigateTo(`/${settings}`)
  void navigateTo(`/${settings}`, { from: 'info' })
  void navigateBack(2)
  await redirectTo(`/${settings}`)
  expect(routes()).toEqual([home, settings])
})

test('a switch of account rebuilds all pages except those opened meanwhile, and closes the page of the switch', async () => {
  await switchTab(`/${user}`)
  await switchTab(`/${home}`)
  await navigateTo(`/${info}`, { of: 'me' })
  const [ofHome, ofInfo] = [pageStack()[0], pageStack()[1]]
  await navigateTo(`/${settings}`)
  const renew = rebuildFrom(topPage()!)
  await navigateTo(`/${info}`, { opened: 'meanwhile' })
  const later = topPage()!
  await renew()
  expect(pageStack().map(({ fullPath }) => fullPath)).toEqual([home, `${info}?of=me`, `${info}?opened=meanwhile`])
  expect(topPage()).toBe(later)
  expect([pageStack()[0].operations === ofHome.operations, pageStack()[1].operations === ofInfo.operations]).toEqual([false, false])
  expect(livingPages.value.map(({ route }) => route).sort(), 'the other tab waits to be built').toEqual([home, info, info])
})

test('a page that closes is unloaded before the page below shows', async () => {
  listen('home')
  await navigateTo(`/${info}`)
  listen('info')
  await navigateTo(`/${settings}`)
  listen('settings')
  await navigateBack(9)
  expect(heard).toEqual(['home hide', 'info hide', 'settings unload', 'info unload', 'home show back'])
})

test.each([
  ['the page lies below', [info, settings, broken], [home, info]],
  ['a second such page lies further below', [info, settings, info, broken], [home, info, settings, info]],
  ['the page is not open: it replaces all passed pages', [settings, broken], [home, info]],
  ['the page is not open, and no page is passed', [broken], [home, info]],
])('the way back to a certain page: %s', async (_case, pages, left) => {
  useLoaders({}, async () => ({ default: {} }))
  for (const page of pages) await navigateTo(`/${page}` as '/pages/user/info/info')
  const back = wayBackFrom(topPage()!, { page: `/${info}`, passing: [`/${settings}`] })
  await navigateTo(`/${settings}`, { covers: 'the page' })
  await back()
  await back()
  expect(routes()).toEqual(left)
})

test.each<[string, number | PageBelow, string[]]>([
  ['several pages', 3, [home, info, settings]],
  ['a page below', { page: `/${info}`, passing: [] }, [home, info, settings]],
  ['a page that would take their place', { page: `/${broken}`, passing: [`/${settings}`] }, [home, info, settings]],
])('the way back over %s ends at a page that is still needed, but that page can close itself', async (_case, to, left) => {
  useLoaders({}, async () => ({ default: {} }))
  await navigateTo(`/${info}`)
  await navigateTo(`/${settings}`)
  const needed = topPage()!
  needed.isStillNeeded = () => true
  await navigateTo(`/${settings}`, { above: 1 })
  await navigateTo(`/${settings}`, { above: 2 })
  await wayBackFrom(topPage()!, to)()
  expect(routes()).toEqual(left)
  await wayBackFrom(needed, 1)()
  expect(routes()).toEqual([home, info])
})

/** Opens a page as a notification does. */
async function openAside(from: string) {
  keepHandedOver(() => true)
  await navigateTo(`/${settings}`, { from })
}

test.each<[string, number | PageBelow, string[]]>([
  ['over several pages', 9, []],
  ['to the page below', { page: `/${info}`, passing: [] }, []],
  ['to a page further below opens that page anew and', { page: `/${account}`, passing: [`/${settings}`, `/${info}`] }, [account]],
  ['to a page that is not open', { page: `/${broken}`, passing: [`/${settings}`, `/${info}`] }, [broken]],
])('a way back %s leaves the page that a notification covers, also if the user returns first', async (_case, to, opened) => {
  useLoaders({}, async () => ({ default: {} }))
  await navigateTo(`/${account}`)
  await navigateTo(`/${info}`)
  await openAside('a notification')
  await navigateTo(`/${settings}`)
  const back = wayBackFrom(topPage()!, to)
  await back()
  expect(routes()).toEqual([home, account, info, ...opened])
  await navigateBack(opened.length)
  await back()
  expect(routes()).toEqual([home, account, info])
})

test('pages of a notification close only each other; the page below them can close itself and all others', async () => {
  await navigateTo(`/${info}`)
  const below = topPage()!
  await openAside('a notification')
  await openAside('another notification')
  await navigateTo(`/${settings}`)
  await navigateBack(9)
  expect(routes()).toEqual([home, info, settings])
  await navigateBack(9)
  expect(routes()).toEqual([home, info])

  await navigateTo(`/${settings}`)
  await openAside('a notification')
  await wayBackFrom(below, 1)()
  expect(routes()).toEqual([home])

  await navigateTo(`/${info}`)
  await openAside('a notification')
  await navigateBack()
  await navigateTo(`/${settings}`)
  await navigateBack(9)
  expect(routes(), 'the user has returned and gone on').toEqual([home])
})

test('a tab page stays mounted while other pages show, until a relaunch', async () => {
  listen('home')
  await switchTab(`/${user}`)
  await navigateTo(`/${info}`)
  await switchTab(`/${home}`)
  expect(routes()).toEqual([home])
  await reLaunch(`/${info}`)
  expect(heard).toEqual(['home hide', 'home show back', 'home unload'])
})

test('a page that comes on top while the app is in the background shows when the app returns, and hears the reason', async () => {
  await navigateTo(`/${info}`)
  listen('info')
  setAppInFront(false)
  setAppInFront(true)
  setAppInFront(false)
  await navigateBack()
  listen('home')
  setAppInFront(true)
  expect(heard).toEqual(['info hide', 'info show front', 'info hide', 'info unload', 'home show back'])
})

test("an address that can't be opened changes nothing", async () => {
  listen('home')
  await expect(navigateTo(uncheckedAddress('/pages/nowhere'))).rejects.toThrow()
  await expect(navigateTo(`/${user}`)).rejects.toThrow()
  await expect(switchTab(`/${info}`)).rejects.toThrow()
  await expect(reLaunch(`/${broken}`)).rejects.toThrow('no network')
  expect(shownToast.value?.text, 'the tap is answered').toBe('网络异常，请检查网络后重试')
  expect(routes()).toEqual([home])
  expect(heard).toEqual([])
})

test('a page that loads slowly covers the page below meanwhile, so that no further tap opens another page', async () => {
  let arrive = () => {}
  useLoaders({ [`./${info}.vue`]: () => new Promise((resolve) => (arrive = () => resolve({ default: {} }))) }, async () => ({
    default: {},
  }))
  const below = topPage()!
  const opened = navigateTo(`/${info}`)
  await vi.waitFor(() => expect(below.busyCalls).toHaveLength(1))
  arrive()
  await opened
  expect(below.busyCalls).toHaveLength(0)
})

test('interceptors see the whole address, once for a repeated push', async () => {
  const seen: string[] = []
  addInterceptor('navigateTo', { invoke: ({ url }) => seen.push(url) })
  await Promise.all([navigateTo(`/${info}`, { id: 1 }), navigateTo(`/${info}`, { id: 1 })])
  expect(routes()).toEqual([home, info])
  expect(seen).toEqual([`/${info}?id=1`])
})
