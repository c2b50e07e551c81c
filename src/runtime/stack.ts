import { computed, nextTick, shallowReactive, shallowRef } from 'vue'
import { findRoute, type PagePath } from '@/config/routes'
import { tabBar } from '@/config/tabBar'
import { type AddressValues, buildAddress, type PageAddress, readAddress } from './address'
import { type EventChannel, events } from './events'
import { callHooks } from './lifecycle'
import { loadAbove, loadView, type ViewLoader } from './loadView'
import { createPage, type Page, type PageOperation, type ShowReason } from './page'
import { leaveChange } from './quiet'

/** Loaders of the pages' scripts by file, as `import.meta.glob` returns them. */
export type PageLoaders = Record<string, ViewLoader>

export interface OpenedPage {
  /** Channel to the opened page. */
  events: EventChannel
}

interface StackPage {
  route: string
  fullPath: string
  query: Page['query']
  /** Functions that other pages may call on this page. */
  operations: Record<string, PageOperation>
  /** `handleAndroidBackKey`: the page listens to the hardware back key itself. No page does so at present. */
  options: { handleAndroidBackKey: boolean }
}

type Operation = 'navigateTo' | 'redirectTo' | 'reLaunch'
interface Interceptor {
  invoke(args: { url: string }): void
}

const stack = shallowRef<Page[]>([])
/** Tab pages load once and stay until a relaunch, a switch of account, or until another page replaces them (`redirectTo`). */
const tabPages = shallowReactive(new Map<string, Page>())
const interceptors: Record<Operation, Interceptor[]> = { navigateTo: [], redirectTo: [], reLaunch: [] }
const pushesUnderWay = new Map<string, Promise<OpenedPage>>()
let stackListeners: (() => void)[] = []
let loaders: PageLoaders = {}
let loadPlainPage: ViewLoader = async () => ({ default: {} })
let inFront = true

export const isTab = (route: string) => tabBar.list.some((tab) => tab.pagePath === route)
export const topPage = (): Page | undefined => stack.value[stack.value.length - 1]
/** Tells whether the page is on top and no page is being opened or closed. */
export const isUncovered = (page: Page) => page === topPage() && !operationsUnderWay
/** Tells whether the effect of a tap may show on the page: the page is uncovered, and the user isn't asked whether to leave it. */
export const isOnTop = (page: Page) => isUncovered(page) && !page.isAskingToLeave
export const stackDepth = () => stack.value.length

/** All mounted pages in the order of their creation: a page that moved within the document would lose its scroll position. */
export const livingPages = computed(() => {
  const pages = new Set([...tabPages.values(), ...stack.value])
  return [...pages].sort((one, other) => one.id - other.id)
})

export function useLoaders(files: PageLoaders, plainPage: ViewLoader): void {
  loaders = {}
  for (const file of Object.keys(files)) loaders[file.replace(/^[./]+|\.vue$/g, '')] = files[file]
  loadPlainPage = plainPage
}

/** Loads the page that the app shows in place of a page that can't be drawn. */
export const loadStandIn = () => loadView(loadPlainPage)

/** Calls the listener after each change of the stack. Returns a function that removes the listener. */
export function onStackChange(listener: () => void): () => void {
  stackListeners.push(listener)
  return () => void (stackListeners = stackListeners.filter((other) => other !== listener))
}

export function addInterceptor(operation: Operation, interceptor: Interceptor): void {
  interceptors[operation].push(interceptor)
}

export function pageStack(): StackPage[] {
  return stack.value.map((page) => ({
    route: page.route,
    fullPath: page.fullPath,
    query: page.query,
    operations: page.operations,
    options: { handleAndroidBackKey: page.handlesBackKey },
  }))
}

// Operations of the stack run one after the other, in the order of the calls.
let lastOperation: Promise<unknown> = Promise.resolve()
let operationsUnderWay = 0
function inTurn<Result>(operation: () => Promise<Result>): Promise<Result> {
  operationsUnderWay++
  const turn = lastOperation.then(operation).finally(() => operationsUnderWay--)
  lastOperation = turn.catch(() => undefined)
  return turn
}

function findAddress(operation: Operation | 'switchTab', address: string, values?: AddressValues): PageAddress {
  const args = { url: buildAddress(address, values) }
  if (operation !== 'switchTab') interceptors[operation].forEach((interceptor) => interceptor.invoke(args))
  return readAddress(args.url, topPage()?.route)
}

function refuseTab(address: PageAddress): PageAddress {
  if (isTab(address.route)) throw new Error(`"${address.route}" is a tab: switch to it`)
  return address
}

async function loadPage(address: PageAddress, mayBeTakenBack = false): Promise<Page> {
  const settings = findRoute(address.route)
  if (!settings) throw new Error(`No page "${address.route}"`)
  const component = await loadAbove(topPage(), loaders[address.route] ?? loadPlainPage, mayBeTakenBack)
  if (!component) throw new Error(`"${address.route}" was taken back on its way`)
  return createPage(address, settings, component)
}

const idle = () => new Promise((resolve) => ('requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, 300)))

/**
 * Fetches the scripts of pages that the user is likely to open next, one by one while the browser is idle. These pages then open at
 * once, even without a network. Returns whether all scripts have arrived.
 */
export async function preparePages(addresses: PagePath[]): Promise<boolean> {
  let haveCome = true
  for (const address of addresses) {
    await idle()
    await loaders[readAddress(address).route]?.().catch(() => (haveCome = false))
  }
  return haveCome
}

function hide(page: Page | undefined) {
  if (!page?.shown) return
  page.shown = false
  callHooks(page, 'hide')
}

function show(page: Page, why: ShowReason) {
  if (page.shown || page.gone || page !== topPage()) return
  // While the app is in the background, no page shows. The page's `show` hooks run with this reason when the app returns to the front.
  page.missedShow = inFront ? undefined : why
  if (!inFront) return
  page.shown = true
  callHooks(page, 'show', why)
  if (why === 'back') callHooks(page, 'return')
}

/** Makes the page on top load again, as when the user returns to it. If the app is in the background, the page loads once it shows. */
export function refreshTopPage(): void {
  const page = topPage()
  if (page?.shown) callHooks(page, 'return')
  else if (page) page.missedShow ??= 'back'
}

function unload(page: Page) {
  page.shown = false
  page.gone = true
  callHooks(page, 'unload')
  page.popups.forEach((popup) => popup.leave())
  tabPages.delete(page.route)
}

/** Replaces the stack. The pages that leave are unloaded before the new top page shows. */
async function changeStack(pages: Page[], leaving: Page[], why: ShowReason): Promise<void> {
  leaveChange()
  leaving.slice().reverse().forEach(unload)
  const covered = topPage()
  const top = pages[pages.length - 1]
  top.isInterrupted = false
  if (covered && covered !== top) {
    covered.timesCovered++
    hide(covered)
  }
  pages.filter(({ route }) => isTab(route)).forEach((page) => tabPages.set(page.route, page))
  stack.value = pages
  await nextTick()
  show(top, why)
  stackListeners.forEach((listener) => listener())
}

/** Opens a page above the present one. `arrive` runs right before the new page comes on top. */
export function navigateTo(address: PagePath, values?: AddressValues, arrive?: () => void): Promise<OpenedPage> {
  const key = readAddress(buildAddress(address, values), topPage()?.route).fullPath
  const underWay = pushesUnderWay.get(key)
  if (underWay) return underWay
  const push = openAbove(address, values, arrive).finally(() => pushesUnderWay.delete(key))
  pushesUnderWay.set(key, push)
  return push
}

async function openAbove(address: string, values?: AddressValues, arrive?: () => void): Promise<OpenedPage> {
  const target = refuseTab(findAddress('navigateTo', address, values))
  return inTurn(async () => {
    const page = await loadPage(target, true)
    arrive?.()
    await changeStack([...stack.value, page], [], 'first')
    return { events: page.opener }
  })
}

export async function redirectTo(address: PagePath, values?: AddressValues): Promise<void> {
  const target = refuseTab(findAddress('redirectTo', address, values))
  return inTurn(async () => {
    const page = await loadPage(target)
    await changeStack([...stack.value.slice(0, -1), page], stack.value.slice(-1), 'first')
  })
}

export async function reLaunch(address: PagePath, values?: AddressValues): Promise<void> {
  const target = findAddress('reLaunch', address, values)
  return inTurn(async () => {
    const page = await loadPage(target)
    await changeStack([page], livingPages.value, 'first')
  })
}

export async function switchTab(address: PagePath): Promise<void> {
  const target = findAddress('switchTab', address)
  if (!isTab(target.route)) throw new Error(`"${target.route}" is no tab`)
  return inTurn(async () => {
    const known = tabPages.get(target.route)
    const page = known ?? (await loadPage(target))
    await changeStack(
      [page],
      stack.value.filter((other) => !isTab(other.route)),
      known ? 'back' : 'first',
    )
  })
}

/** Returns the position of the nearest interrupted page below this position. Ways back end at that page. -1: there is none. */
const interruptedBelow = (position: number) =>
  stack.value
    .slice(0, position)
    .map((page) => page.isInterrupted)
    .lastIndexOf(true)

/** Closes pages without asking them (`onBackPress`). The first page of the stack stays, and so does an interrupted page. */
export async function navigateBack(count = 1): Promise<void> {
  return inTurn(async () => {
    const depth = Math.max(1, interruptedBelow(stack.value.length - 1) + 1, stack.value.length - count)
    if (depth < stack.value.length) await changeStack(stack.value.slice(0, depth), stack.value.slice(depth), 'back')
  })
}

/**
 * Page to which the way back leads. If this page isn't in the stack, the app opens it in place of the page that closes, and of the
 * `passing` pages right below the closing page. Pages below an interrupted page don't count.
 */
export interface PageBelow {
  page: PagePath
  values?: AddressValues
  passing: PagePath[]
}

/**
 * Returns the lowest page to close. If a page is still needed, this page and the pages below it stay. The top one of `pages` always
 * closes.
 */
const lowestToClose = (pages: Page[]): Page | undefined =>
  pages[
    pages
      .slice(0, -1)
      .map((page) => page.isStillNeeded())
      .lastIndexOf(true) + 1
  ]

/**
 * Prepares the way back from a page. The returned function closes this page, all pages above it, and pages below it: `to` is the
 * number of pages to close, this page included, or the page that shall show. A page below that is still needed (`endWaysBackHere`) or
 * interrupted stays, and so do the pages below it. Nothing closes if `condition` returns false. `condition` is called after all
 * earlier openings and closings, and so also sees a page that was still being opened.
 */
export function wayBackFrom(page: Page, to: number | PageBelow): (condition?: () => boolean) => Promise<void> {
  const position = stack.value.indexOf(page)
  const interrupted = interruptedBelow(position)
  if (typeof to === 'number') {
    const closing = position > 0 ? stack.value.slice(Math.max(1, interrupted + 1, position - to + 1), position + 1) : []
    return (condition) => closeFrom(lowestToClose(closing), condition)
  }
  const routeOf = (address: string) => readAddress(address).route
  const passing = to.passing.map(routeOf)
  const below = stack.value.slice(0, position)
  // If the stack has several such pages, the nearest one counts. A notification may have opened the same page once more.
  const target = below.map(({ route }) => route).lastIndexOf(routeOf(to.page))
  if (target >= Math.max(0, interrupted)) return (condition) => closeFrom(lowestToClose([...below, page].slice(target + 1)), condition)
  let first = position
  while (first > interrupted + 1 && passing.includes(below[first - 1].route)) first--
  const closing = [...below, page].slice(first)
  const loadTarget = () => loadPage(refuseTab(findAddress('redirectTo', to.page, to.values)))
  return (condition) => {
    const lowest = lowestToClose(closing)
    return closeFrom(lowest, condition, lowest === closing[0] ? loadTarget : undefined)
  }
}

/** Closes a page and all pages above it, if the page is still open. The page from `loadOther` takes their place. */
const closeFrom = (last: Page | undefined, condition = () => true, loadOther?: () => Promise<Page>): Promise<void> =>
  inTurn(async () => {
    const position = last ? stack.value.indexOf(last) : -1
    if (position < (loadOther ? 0 : 1) || !condition()) return
    const other = loadOther && (await loadOther())
    await changeStack([...stack.value.slice(0, position), ...(other ? [other] : [])], stack.value.slice(position), other ? 'first' : 'back')
  })

/**
 * For pages on which the user switches to another account or organisation. Returns a function that closes this page and rebuilds all
 * pages that are open now, since they show data of the former account. Pages that are opened from now on stay as they are. If this
 * page is the only one, it is rebuilt, too. Tabs outside the stack are rebuilt when the user opens them.
 */
export function rebuildFrom(page: Page): () => Promise<void> {
  const known = livingPages.value
  const isOld = (other: Page) => known.includes(other) || isTab(other.route)
  return () =>
    inTurn(async () => {
      const left = stack.value.length > 1 ? stack.value.filter((other) => other !== page) : stack.value
      const pages = await Promise.all(left.map((other) => (isOld(other) ? loadPage(readAddress(`/${other.fullPath}`)) : other)))
      await changeStack(pages, livingPages.value.filter(isOld), 'first')
    })
}

let leftAt = 0

/** Call when the app goes to the background or returns to the front, for instance for a phone call or the system's camera. */
export function setAppInFront(front: boolean): void {
  if (front === inFront) return
  inFront = front
  if (front) events.emit('appReturned', Date.now() - leftAt)
  else leftAt = Date.now()
  const page = topPage()
  if (!page) return
  if (front) show(page, page.missedShow ?? 'front')
  else hide(page)
}
