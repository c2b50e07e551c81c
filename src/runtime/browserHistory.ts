import { pressBackKey } from './backKey'
import { onStackChange, stackDepth, topPage } from './stack'

// The address bar shows the top page, and the browser's back button acts as the phone's back key. The history doesn't mirror the
// stack: to notice a press, the app only needs one entry below the current one. The browser keeps only 50 entries. At the oldest one a
// press does nothing, so the app adds an entry there.

const KEPT_ENTRIES = 50

interface Place {
  index: number
  /** Index of the oldest entry of the app that the browser still keeps. */
  oldest: number
}

let place: Place = { index: 0, oldest: 0 }
const placeOf = (state: unknown): Place | undefined => (state as { place?: Place } | null)?.place

const shownAddress = () => `#/${topPage()?.fullPath ?? ''}`

function pushEntry() {
  const index = place.index + 1
  place = { index, oldest: Math.max(place.oldest, index - KEPT_ENTRIES + 1) }
  history.pushState({ place }, '', shownAddress())
}

let depth = 1
let following = false

function followStack() {
  if (!following) return
  if (stackDepth() > depth) pushEntry()
  else history.replaceState({ place }, '', shownAddress())
  if (place.index === place.oldest) pushEntry()
  depth = stackDepth()
}

/**
 * Shows the top page in the address bar from now on. Until the launch has settled which page comes first, the bar keeps the address
 * that was opened, so that a reload opens the same address.
 */
export function followStackFromNow(): void {
  following = true
  followStack()
}

/** Connects the browser's history with the stack. `openEntered` gets addresses that the user types into the address bar. */
export function startBrowserHistory(openEntered: (address: string) => void): void {
  place = placeOf(history.state) ?? place
  history.replaceState({ place }, '')
  onStackChange(followStack)

  // The interface kit closes dialogs at any `popstate`; this listener comes first and stops the event.
  window.addEventListener(
    'popstate',
    (event) => {
      event.stopImmediatePropagation()
      const arrived = placeOf(event.state)
      if (!arrived) {
        place = { ...place, index: place.index + 1 }
        openEntered(addressInBar())
        return
      }
      const wentBack = arrived.index < place.index
      place = { ...place, index: arrived.index }
      if (!wentBack) followStack()
      else if (pressBackKey() !== 'back') history.forward()
    },
    { capture: true },
  )
}

export const addressInBar = (): string => location.hash.slice(1)
