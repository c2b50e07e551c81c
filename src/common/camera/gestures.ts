/**
 * Turns touch events into zoom values and taps, with the state of the running gesture held in the
 * closure of `createGestures`. `start` notes either a possible tap or the distance and zoom at
 * which a pinch begins. `move` computes each zoom from that beginning, and `end` reports the tap
 * if nothing has cleared it. A second finger or a finger that strays too far clears it.
 */
export interface PinchRules {
  /** With 1, fingers that move twice as far apart double the zoom. With more, the zoom changes faster. */
  exponent: number
  /** Shortest time between two changes of the zoom, in ms. */
  every: number
}

interface GestureActions {
  zoom(): number
  setZoom(zoom: number): void
  /** Called after a short tap, with client coordinates. */
  tap?(x: number, y: number): void
}

type Finger = Pick<Touch, 'clientX' | 'clientY'>
type Fingers = Pick<TouchEvent, 'preventDefault' | 'stopPropagation'> & { touches: ArrayLike<Finger> }

const longestTap = 280
const steadyWithin = 8

const distance = ([first, second]: Finger[]) => Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY)

/** Recognises pinches and taps on the live picture. */
export function createGestures(rules: PinchRules, actions: GestureActions) {
  let pinch: { distance: number; zoom: number } | null = null
  let lastZoomAt = 0
  let tapped: { at: number; x: number; y: number } | null = null

  function pinchFrom(fingers: Finger[]) {
    // A distance of 0 would later be a divisor, so 1 replaces it.
    pinch = { distance: distance(fingers) || 1, zoom: actions.zoom() || 1 }
  }

  return {
    start(event: Fingers) {
      const fingers = Array.from(event.touches)
      if (fingers.length >= 2) {
        hold(event)
        tapped = null
        // Lets the first move of a new pinch through without a pause.
        lastZoomAt = 0
        pinchFrom(fingers)
      } else if (fingers.length === 1) {
        tapped = { at: Date.now(), x: fingers[0].clientX, y: fingers[0].clientY }
      }
    },
    move(event: Fingers) {
      const fingers = Array.from(event.touches)
      if (fingers.length < 2) {
        const [finger] = fingers
        if (tapped && finger && Math.max(Math.abs(finger.clientX - tapped.x), Math.abs(finger.clientY - tapped.y)) > steadyWithin)
          tapped = null
        return
      }
      hold(event)
      tapped = null
      if (!pinch) pinchFrom(fingers)
      if (!pinch || Date.now() - lastZoomAt < rules.every) return
      lastZoomAt = Date.now()
      // Moves that are left out lose nothing: from zoom 1.5 with exponent 1, going from 100 to 200
      // gives 3, however many moves came between.
      const zoom = pinch.zoom * (distance(fingers) / pinch.distance) ** rules.exponent
      if (zoom > 0) actions.setZoom(zoom)
    },
    end(event: Fingers) {
      if (event.touches.length >= 2) return
      pinch = null
      // At the end of a touch its finger is no longer in `event.touches`, so the place noted by
      // `start` is used.
      if (tapped && Date.now() - tapped.at < longestTap) actions.tap?.(tapped.x, tapped.y)
      tapped = null
    },
    cancel() {
      pinch = null
      tapped = null
    },
  }
}

function hold(event: Fingers) {
  event.preventDefault()
  event.stopPropagation()
}
