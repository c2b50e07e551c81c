import { onScopeDispose } from 'vue'
import type { PageQuery } from './address'
import type { EventChannel } from './events'
import { type Page, type PageHooks, type PageOperation, usePage } from './page'

/** Calls all hooks of one kind. If a hook throws an error, the other hooks still run. */
export function callHooks<Name extends keyof PageHooks>(page: Page, name: Name, ...values: Parameters<PageHooks[Name]>): unknown[] {
  const hooks = page.hooks[name] as ((...values: Parameters<PageHooks[Name]>) => unknown)[]
  return hooks.slice().map((hook) => attempt(page, name, () => hook(...values)))
}

/** Calls the back-press hooks, the newest first, until a hook takes the press. */
export function takeBackPress(page: Page): true | Promise<unknown> | undefined {
  for (const hook of page.hooks.backPress.slice().reverse()) {
    const answer = attempt(page, 'backPress', hook)
    if (answer === true || answer instanceof Promise) return answer
  }
}

function attempt(page: Page, name: keyof PageHooks, hook: () => unknown): unknown {
  try {
    return hook()
  } catch (error) {
    console.error(`[page] ${page.route} ${name}:`, error)
  }
}

function addHook<Name extends keyof PageHooks>(name: Name, hook: PageHooks[Name]) {
  const page = usePage()
  const hooks = page.hooks[name] as PageHooks[Name][]
  hooks.push(hook)
  // Removes the hook together with its component. When the whole page closes, its unload hooks have already run by then.
  onScopeDispose(() => {
    const position = hooks.indexOf(hook)
    if (position >= 0) hooks.splice(position, 1)
  })
}

export const onShow = (hook: PageHooks['show']) => addHook('show', hook)
/**
 * Runs when the user returns to the page from another page, to load data again. The hook also runs if `refreshTopPage()` is
 * called while the page is on top, for instance because the response to a change got lost, or arrived after the user had left the page
 * of the change. So the hook must not touch what the user is typing.
 */
export const onReturn = (hook: PageHooks['return']) => addHook('return', hook)
export const onHide = (hook: PageHooks['hide']) => addHook('hide', hook)
export const onUnload = (hook: PageHooks['unload']) => addHook('unload', hook)
/**
 * Runs when the user presses the back key or taps the arrow, and no popup is open: a press closes the popup first. The hook returns
 * true if the page stays, or a promise if the page leaves in its own way, for instance over several pages. In both cases older hooks
 * aren't called.
 */
export const onBackPress = (hook: PageHooks['backPress']) => addHook('backPress', hook)
/** Lets the user pull the page down to load it again. The indicator shows until the hook's promise has settled. */
export const onPullDownRefresh = (hook: PageHooks['pullDownRefresh']) => addHook('pullDownRefresh', hook)
export const onReachBottom = (hook: PageHooks['reachBottom']) => addHook('reachBottom', hook)
export const onPageScroll = (hook: PageHooks['scroll']) => addHook('scroll', hook)

/** Returns the values of this page's address, each decoded once. */
export const pageQuery = (): PageQuery => usePage().query

/** Returns the page's title in the route table. */
export const pageTitle = (): string => usePage().settings.navigationBarTitleText

/** Returns the channel to the page that opened this page. */
export const openerEvents = (): EventChannel => usePage().opener

/** Offers functions that other pages may call on this page. The other pages find them in `pageStack()`. */
export function offerOperations(operations: Record<string, PageOperation>): void {
  Object.assign(usePage().operations, operations)
}

/** Lets the page fill the whole screen while the phone is in landscape. Other pages keep their width. */
export function fillScreenAcross(): void {
  usePage().isWide = true
}

/**
 * Tells whether the phone is in landscape. A page that has called `fillScreenAcross` then fills the screen. Styles use the same media
 * query.
 */
export const isHeldAcross = (): boolean => matchMedia('(orientation: landscape) and (max-height: 500px)').matches

/**
 * Keeps this page open when a page above closes several pages at once, as long as `isStillNeeded` returns true: the page may hold
 * entries that aren't saved. The page still closes if the user goes back from it, by `navigateBack`, or after a change that was made
 * on it.
 */
export function endWaysBackHere(isStillNeeded: () => boolean): void {
  usePage().isStillNeeded = isStillNeeded
}

/** Leaves the hardware back key to the page, which listens to the key itself. No page does so at present. */
export function handleBackKeyMyself(): void {
  const page = usePage()
  page.handlesBackKey = true
  onScopeDispose(() => (page.handlesBackKey = false))
}
