import { type Component, getCurrentInstance, inject, type InjectionKey, shallowReactive } from 'vue'
import type { PageRoute } from '@/config/routes'
import type { PageAddress, PageQuery } from './address'
import { createEventBus, type EventChannel } from './events'

/** Why a page shows: opened, uncovered by the page above it, or the app came back in front. */
export type ShowReason = 'first' | 'back' | 'front'

// What a page offers to others differs from page to page; whoever calls it knows its arguments.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type PageOperation = (...values: any[]) => unknown

export interface PageHooks {
  show: (why: ShowReason) => void
  return: () => void
  hide: () => void
  unload: () => void
  /** Exactly `true` keeps the page open; a promise: the page leaves in a way of its own. */
  backPress: () => boolean | void | Promise<unknown>
  pullDownRefresh: () => Promise<unknown> | void
  reachBottom: () => void
  scroll: (position: { scrollTop: number }) => void
}

/** Something that lies over a page and that the back key closes first. */
export interface Overlay {
  close(): void
  /** A page or popup that still loads. */
  isOnItsWay?: boolean
}

export function removeOverlay(page: Page, overlay: Overlay): void {
  const position = page.overlays.indexOf(overlay)
  if (position >= 0) page.overlays.splice(position, 1)
}

/** A dialog or sheet that a function opened; it is drawn inside the page that was on top. */
export interface Popup {
  id: number
  component: Component
  props: object
  show: boolean
  answered: boolean
  /** Settles the question and lets the popup play its way out. */
  answer(value: unknown): void
  /** Goes without an answer. */
  leave(): void
}

export interface BusyCall {
  text: string
  mask: boolean
  /** The arrow in the page's bar can be tapped all the same. */
  sparesArrow?: boolean
}

export interface Page {
  id: number
  route: string
  fullPath: string
  query: PageQuery
  settings: PageRoute
  component: Component
  /** Joins the page with the one that opened it. */
  opener: EventChannel
  operations: Record<string, PageOperation>
  hooks: { [Name in keyof PageHooks]: PageHooks[Name][] }
  overlays: Overlay[]
  popups: Popup[]
  busyCalls: BusyCall[]
  /** It loads again by itself, and the user may see it. */
  refreshing: boolean
  /** Set by a page that listens to the hardware back key itself. */
  handlesBackKey: boolean
  /** Whether a way back over several pages ends here. */
  isStillNeeded: () => boolean
  /** Wider than a phone held upright, where the phone is held across. */
  isWide: boolean
  shown: boolean
  missedShow?: ShowReason
  timesCovered: number
  /** By the back key or the arrow, be it only out of a popup. */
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
    isWide: false,
    shown: false,
    timesCovered: 0,
    timesTurnedBack: 0,
    gone: false,
  })
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page of the component that is being set up. */
export function usePage(): Page {
  const page = inject(pageKey, undefined)
  if (!page) throw new Error('To be called in the setup of a page or of a component inside a page')
  return page
}

/** Gives each page one of these, shared by all of its parts: `export const usePageLock = onePerPage(createChangeLock)`. */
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
