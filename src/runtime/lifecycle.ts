import { onScopeDispose } from 'vue'
import type { PageQuery } from './address'
import type { EventChannel } from './events'
import { type Page, type PageHooks, type PageOperation, usePage } from './page'

/** Calls all hooks of one kind; one that throws doesn't keep the others from running. */
export function callHooks<Name extends keyof PageHooks>(page: Page, name: Name, ...values: Parameters<PageHooks[Name]>): unknown[] {
  const hooks = page.hooks[name] as ((...values: Parameters<PageHooks[Name]>) => unknown)[]
  return hooks.slice().map((hook) => attempt(page, name, () => hook(...values)))
}

/** Asks the newest hook first; the one that takes the press ends the round. */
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
  // The page's own unload hooks run before its components go; a part that goes earlier takes its hooks along.
  onScopeDispose(() => {
    const position = hooks.indexOf(hook)
    if (position >= 0) hooks.splice(position, 1)
  })
}

export const onShow = (hook: PageHooks['show']) => addHook('show', hook)
/**
 * For what a page loads again whenever the user comes back to it from another one. The hook also runs when a change that
 * the user made elsewhere gets its answer late, so it must leave alone what is being typed.
 */
export const onReturn = (hook: PageHooks['return']) => addHook('return', hook)
export const onHide = (hook: PageHooks['hide']) => addHook('hide', hook)
export const onUnload = (hook: PageHooks['unload']) => addHook('unload', hook)
/**
 * The hook returns true when the press is dealt with and the page stays, or the promise of a way back of its own, for
 * instance over several pages. Older hooks then don't hear of it.
 */
export const onBackPress = (hook: PageHooks['backPress']) => addHook('backPress', hook)
/** A page that has this hook can be pulled down; the indicator goes when the hook's promise has settled. */
export const onPullDownRefresh = (hook: PageHooks['pullDownRefresh']) => addHook('pullDownRefresh', hook)
export const onReachBottom = (hook: PageHooks['reachBottom']) => addHook('reachBottom', hook)
export const onPageScroll = (hook: PageHooks['scroll']) => addHook('scroll', hook)

/** The values of this page's address, each decoded once. */
export const pageQuery = (): PageQuery => usePage().query

/** The page's title in the route table. */
export const pageTitle = (): string => usePage().settings.navigationBarTitleText

/** The channel to the page that opened this one. */
export const openerEvents = (): EventChannel => usePage().opener

/** What other pages may call on this one; they find it in `pageStack()`. */
export function offerOperations(operations: Record<string, PageOperation>): void {
  Object.assign(usePage().operations, operations)
}

/** For a page that fills the whole screen of a phone held across; others keep their width. */
export function fillScreenAcross(): void {
  usePage().isWide = true
}

/** Whether such a page fills the screen now; styles ask the same. */
export const isHeldAcross = (): boolean => matchMedia('(orientation: landscape) and (max-height: 500px)').matches

/**
 * A way back over several pages ends at this page as long as `isStillNeeded` says so, for instance because the page holds entries that
 * aren't saved. The user can still leave the page, and so can a change of its own.
 */
export function endWaysBackHere(isStillNeeded: () => boolean): void {
  usePage().isStillNeeded = isStillNeeded
}

/** For a page that listens to the hardware back key itself: the runtime then leaves the key alone. */
export function handleBackKeyMyself(): void {
  const page = usePage()
  page.handlesBackKey = true
  onScopeDispose(() => (page.handlesBackKey = false))
}
