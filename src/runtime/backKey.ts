import { onScopeDispose, type Ref, watch } from 'vue'
import { createEventBus } from './events'
import { takeBackPress } from './lifecycle'
import { type Overlay, type Page, removeOverlay, usePage } from './page'
import { navigateBack, stackDepth, topPage } from './stack'

const leftPresses = createEventBus()

/** To be called at a tap, before what takes a while: gives what tells whether the user has turned back since, be it only out of a popup. */
export function noteTurningBack(): () => boolean {
  const page = topPage()
  const times = page?.timesTurnedBack
  return () => !!page?.gone || page?.timesTurnedBack !== times
}

/** What the back key closes first. It counts as open while `show` is true. */
export function useOverlay(show: Ref<boolean> | (() => boolean), close: () => void): void {
  const page = usePage()
  const overlay: Overlay = { close }
  watch(
    show,
    (open) => {
      removeOverlay(page, overlay)
      if (open) page.overlays.push(overlay)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => removeOverlay(page, overlay))
}

/** Whether a dialog, sheet or menu lies over the page on top, or is on its way. */
export const hasOverlay = () => !!topPage()?.overlays.length

/** A press that the runtime leaves to others: on a root page, or on a page that listens to the key itself. */
export function onBackKeyLeft(handler: () => void): () => void {
  leftPresses.on('press', handler)
  return () => leftPresses.off('press', handler)
}

/** Two presses this close are one double press. */
const DOUBLE_PRESS_MS = 300

let isLeaving = false

/** One press of the back key: closes the newest overlay, else asks the page, else goes back one page. */
export function pressBackKey(): 'kept' | 'back' | 'left' {
  if (isLeaving) return 'kept'
  const page = topPage()
  if (page && !page.handlesBackKey) {
    const answer = leavePage(page)
    if (answer !== 'left') return answer
  }
  leftPresses.emit('press')
  return 'left'
}

/** Closes what lies over the page, and gives it. */
export function closeNewest(page = topPage()): Overlay | undefined {
  const newest = page?.overlays[page.overlays.length - 1]
  newest?.close()
  return newest
}

function leavePage(page: Page): 'kept' | 'back' | 'left' {
  page.timesTurnedBack++
  const closed = closeNewest(page)
  if (closed?.isOnItsWay) void follow(Promise.resolve())
  if (closed) return 'kept'
  const answer = takeBackPress(page)
  if (answer === true) return 'kept'
  if (!answer && stackDepth() === 1) return 'left'
  void follow(answer ?? navigateBack())
  return 'back'
}

/** Until the user has seen what lies below for a moment, further presses are meant for what goes. */
async function follow(wayBack: Promise<unknown>) {
  isLeaving = true
  await wayBack.catch(console.error)
  setTimeout(() => (isLeaving = false), DOUBLE_PRESS_MS)
}

let openRoot: () => unknown = () => undefined

/** Where the arrow of a page leads that stands alone on the stack. */
export function setRootOpener(open: () => unknown): void {
  openRoot = open
}

/** The arrow in a page's bar takes the road of the back key; it never leads out of the app. */
export function tapBackArrow(): void {
  const page = topPage()
  if (page && leavePage(page) === 'left') void openRoot()
}
