import { type Component, getCurrentInstance, inject, type InjectionKey, shallowReactive } from 'vue'
import type { PageRoute } from '@/config/routes'
import type { PageAddress, PageQuery } from './address'
import { createEventBus, type EventChannel } from './events'

/** Reason why a page shows: the page was opened, the user has returned from another page, or the app has returned to the front. */
export type ShowReason = 'first' | 'back' | 'front'

// Each page offers other operations, and the caller knows their arguments.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type PageOperation = (...values: any[]) => unknown

export interface PageHooks {
  show: (why: ShowReason) => void
  return: () => void
  hide: () => void
  unload: () => void
  /** Returns exactly `true` to keep the page open, or a promise if the page leaves in its own way. */
  backPress: () => boolean | void | Promise<unknown>
  pullDownRefresh: () => Promise<unknown> | void
  reachBottom: () => void
  scroll: (position: { scrollTop: number }) => void
}

/** Layer over a page, such as a dialog or a menu. The back key closes the layer before the page. */
export interface Overlay {
  close(): void
  /** Set for a page or popup that is still loading. */
  isOnItsWay?: boolean
}

export function removeOverlay(page: Page, overlay: Overlay): void {
  const position = page.overlays.indexOf(overlay)
  if (position >= 0) page.overlays.splice(position, 1)
}

/** Dialog or sheet that was opened by a function. The popup is drawn inside the page that was on top at that time. */
export interface Popup {
  id: number
  component: Component
  props: object
  show: boolean
  answered: boolean
  /** Resolves the promise of `openPopup` and hides the popup with its animation. */
  answer(value: unknown): void
  /** Closes the popup without an answer. */
  leave(): void
}

export interface BusyCall {
  text: string
  mask: boolean
  /** Leaves the arrow in the page's bar free to tap. */
  sparesArrow?: boolean
}

export interface Page {
  id: number
  route: string
  fullPath: string
  query: PageQuery
  settings: PageRoute
  component: Component
  /** Channel to the page that opened this page. */
  opener: EventChannel
  operations: Record<string, PageOperation>
  hooks: { [Name in keyof PageHooks]: PageHooks[Name][] }
  overlays: Overlay[]
  popups: Popup[]
  busyCalls: BusyCall[]
  /** Shows the circle of a pull-down, because the page loads again by itself. */
  refreshing: boolean
  /** Set by a page that listens to the hardware back key itself (`handleBackKeyMyself`). No page does so at present. */
  handlesBackKey: boolean
  /** Returns true as long as pages above mustn't close this page (`endWaysBackHere`). */
  isStillNeeded: () => boolean
  /** Set while a page that opened by itself covers this page (`keepHandedOver`). Pages above can't close this page then. */
  isInterrupted: boolean
  /** Set while the user is asked whether to leave the page (`useLeaveQuestion`). */
  isAskingToLeave: boolean
  /** Set if the page fills the whole screen in landscape (`fillScreenAcross`). */
  isWide: boolean
  shown: boolean
  missedShow?: ShowReason
  timesCovered: number
  /** Number of presses of the back key or the arrow on this page, including presses that only closed a popup. */
  timesTurnedBack: number
  gone: boolean
}

let lastId = 0

export function createPage(address: PageAddress, settings: PageRoute, component: Component): Page {
  return shallowReactive<Page>({
    id: ++lastId,
    ...address,
    settings,
    component,
    opener: createEventBus({ keepUnheard: true }),
    operations: {},
    hooks: { show: [], return: [], hide: [], unload: [], backPress: [], pullDownRefresh: [], reachBottom: [], scroll: [] },
    overlays: [],
    popups: [],
    busyCalls: shallowReactive([]),
    refreshing: false,
    handlesBackKey: false,
    isStillNeeded: () => false,
    isInterrupted: false,
    isAskingToLeave: false,
    isWide: false,
    shown: false,
    timesCovered: 0,
    timesTurnedBack: 0,
    gone: false,
  })
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** Returns the page of the component that is being set up. */
export function usePage(): Page {
  const page = inject(pageKey, undefined)
  if (!page) throw new Error('To be called in the setup of a page or of a component inside a page')
  return page
}

/**
 * Returns a composable that creates one value for each page, shared by all parts of the page:
 * `export const usePageLock = onePerPage(createChangeLock)`.
 */
export function onePerPage<Value>(create: () => Value): () => Value {
  const values = new WeakMap<Page, Value>()
  return () => {
    const page = usePage()
    const value = values.get(page) ?? create()
    values.set(page, value)
    return value
  }
}

export const pageInSetup = (): Page | undefined => (getCurrentInstance() ? inject(pageKey, undefined) : undefined)
