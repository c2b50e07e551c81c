import { pressBackKey } from './backKey'
import { onStackChange, stackDepth, topPage } from './stack'

// The address bar shows the top page, and the browser's back button is the phone's back key. The history itself
// doesn't mirror the stack: all it has to offer is one entry below the current one, so that a press can be noticed.
// (It keeps 50 entries, and going further back than that fails without a sign.)

const KEPT_ENTRIES = 50

interface Place {
  index: number
  /** The oldest entry of ours that the browser still keeps. */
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

/** Until the launch has settled which page comes first, the address stays as it was opened: a reload then finds it again. */
export function followStackFromNow(): void {
  following = true
  followStack()
}

/** `openEntered` takes an address that someone typed into the address bar of the running app. */
export function startBrowserHistory(openEntered: (address: string) => void): void {
  place = placeOf(history.state) ?? place
  history.replaceState({ place }, '')
  onStackChange(followStack)

  // The interface kit closes dialogs at any `popstate`; this listener comes first and keeps the event to itself.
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
