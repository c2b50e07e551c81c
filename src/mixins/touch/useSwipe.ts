import { onScopeDispose } from 'vue'
import { meansBack } from '@/device/edgeSwipe'

interface Swipes {
  /** Longest duration of a swipe, in ms. */
  within: number
  /**
   * Tells whether a movement to the left or right is long enough. `aside`: how far the finger has moved up or down meanwhile. Both in
   * px.
   */
  isFar: (distance: number, aside: number) => boolean
  /** Called for a swipe to the left, towards the next view. */
  left?: () => void
  right?: () => void
}

/** Tells whether an element under the finger scrolls sideways by itself. */
function scrollsAcross(from: EventTarget | null, until: EventTarget | null): boolean {
  for (let element = from as Element | null; element && element !== until; element = element.parentElement) {
    if (element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)) return true
  }
  return false
}

/** Notices a finger that moves across an element, whose touch events call `begin`, `end` and `cancel`. */
export function useSwipe({ within, isFar, left, right }: Swipes) {
  let start: { at: number; x: number; y: number } | undefined

  // If a mouse plays the finger, the browser sends a click at the end of the swipe. The click must not reach the element below.
  const stop = (event: Event) => event.stopPropagation()
  const letClick = () => removeEventListener('click', stop, true)
  function holdClick() {
    addEventListener('click', stop, true)
    setTimeout(letClick)
  }
  onScopeDispose(letClick)

  return {
    begin({ touches, target, currentTarget }: TouchEvent) {
      const [touch] = touches
      start =
        touches.length === 1 && !meansBack(touch) && !scrollsAcross(target, currentTarget)
          ? { at: Date.now(), x: touch.pageX, y: touch.pageY }
          : undefined
    },
    end({ changedTouches: [{ pageX, pageY }] }: TouchEvent) {
      if (!start || Date.now() - start.at >= within) return
      const across = pageX - start.x
      const follow = across < 0 ? left : right
      if (!follow || !isFar(Math.abs(across), Math.abs(pageY - start.y)) || Math.abs(across) < Math.abs(pageY - start.y)) return
      holdClick()
      follow()
    },
    cancel() {
      start = undefined
    },
  }
}

/** Leads to the next or the previous view when a finger moves a long way to the left or right. Give the result to `v-on`. */
export function useSwipeToNext(turn: (step: 1 | -1) => void) {
  const { begin, end, cancel } = useSwipe({
    within: Infinity,
    isFar: (distance, aside) => distance > 100 && aside <= 100,
    left: () => turn(1),
    right: () => turn(-1),
  })
  return { touchstart: begin, touchend: end, touchcancel: cancel }
}
