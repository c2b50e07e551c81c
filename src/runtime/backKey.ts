import { onScopeDispose, type Ref, watch } from 'vue'
import { createEventBus } from './events'
import { takeBackPress } from './lifecycle'
import { type Overlay, type Page, removeOverlay, usePage } from './page'
import { navigateBack, stackDepth, topPage } from './stack'

const unhandledPresses = createEventBus()

/**
 * Effect of a press of the back key:
 * - `kept`: the page stays, for instance because the press has closed a dialog.
 * - `back`: the page closes.
 * - `unhandled`: the runtime did nothing, because no other page is below, or because the page listens to the key itself.
 */
type PressEffect = 'kept' | 'back' | 'unhandled'

/**
 * Returns a function that tells whether the user has gone back since this call, even if only out of a popup. Call at a tap that starts
 * something slow, such as the camera.
 */
export function noteTurningBack(): () => boolean {
  const page = topPage()
  const times = page?.timesTurnedBack
  return () => !!page?.gone || page?.timesTurnedBack !== times
}

/** Registers an overlay that the back key closes before the page. The overlay counts as open while `show` is true. */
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

/**
 * Tells whether an overlay, such as a dialog or a menu, lies over the page on top. A popup or another page that is still loading above
 * the page counts, too.
 */
export const hasOverlay = () => !!topPage()?.overlays.length

/**
 * Calls the handler for each press of the back key that the runtime doesn't handle: on a root page, or on a page that listens to the
 * key itself (`handleBackKeyMyself`; no page does at present). Returns a function that removes the handler.
 */
export function onUnhandledBackKey(handler: () => void): () => void {
  unhandledPresses.on('press', handler)
  return () => unhandledPresses.off('press', handler)
}

/** Longest time between the two presses of a double press. */
const DOUBLE_PRESS_MS = 300

let isLeaving = false

/** Handles a press of the back key: closes the newest overlay, else calls the hooks of the page, else goes back one page. */
export function pressBackKey(): PressEffect {
  if (isLeaving) return 'kept'
  const page = topPage()
  if (page && !page.handlesBackKey) {
    const answer = leavePage(page)
    if (answer !== 'unhandled') return answer
  }
  unhandledPresses.emit('press')
  return 'unhandled'
}

/** Closes the newest overlay of the page and returns the overlay. */
export function closeNewest(page = topPage()): Overlay | undefined {
  const newest = page?.overlays[page.overlays.length - 1]
  newest?.close()
  return newest
}

function leavePage(page: Page): PressEffect {
  page.timesTurnedBack++
  const closed = closeNewest(page)
  if (closed?.isOnItsWay) void follow(Promise.resolve())
  if (closed) return 'kept'
  const answer = takeBackPress(page)
  if (answer === true) {
    // The hook has opened a question. The second press of a double press would close it.
    if (page.overlays.length) void follow(Promise.resolve())
    return 'kept'
  }
  if (!answer && stackDepth() === 1) return 'unhandled'
  void follow(answer ?? navigateBack())
  return 'back'
}

/**
 * Ignores further presses until `wayBack` has ended, and for a moment longer. Otherwise the second press of a double press would close
 * the page to which the user returns, or a question that has just opened.
 */
async function follow(wayBack: Promise<unknown>) {
  isLeaving = true
  await wayBack.catch(console.error)
  setTimeout(() => (isLeaving = false), DOUBLE_PRESS_MS)
}

let openRoot: () => unknown = () => undefined

/** Sets where the arrow leads on a page that is alone on the stack. */
export function setRootOpener(open: () => unknown): void {
  openRoot = open
}

/** Handles a tap on the arrow in a page's bar. The arrow acts as the back key, but never leads out of the app. */
export function tapBackArrow(): void {
  const page = topPage()
  if (page && leavePage(page) === 'unhandled') void openRoot()
}
