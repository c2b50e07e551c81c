import { onScopeDispose } from 'vue'
import { meansBack } from '@/device/edgeSwipe'

interface Swipes {
  /** How quick the finger must be, in ms. */
  within: number
  /** Whether it has moved far enough, in px; it may also have moved up or down. */
  isFar: (distance: number, aside: number) => boolean
  /** To the left, towards what comes next. */
  left?: () => void
  right?: () => void
}

/** What lies under the finger may scroll sideways by itself. */
function scrollsAcross(from: EventTarget | null, until: EventTarget | null): boolean {
  for (let element = from as Element | null; element && element !== until; element = element.parentElement) {
    if (element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)) return true
  }
  return false
}

/** A finger that moves across an element; give `begin`, `end` and `cancel` to its `touchstart`, `touchend` and `touchcancel`. */
export function useSwipe({ within, isFar, left, right }: Swipes) {
  let start: { at: number; x: number; y: number } | undefined

  // A mouse that was the finger also clicks on what lies under it at the end.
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

/** Views that lie side by side, of which one shows: a long way across leads to the next one. What it gives goes into `v-on`. */
export function useSwipeToNext(turn: (step: 1 | -1) => void) {
  const { begin, end, cancel } = useSwipe({
    within: Infinity,
    isFar: (distance, aside) => distance > 100 && aside <= 100,
    left: () => turn(1),
    right: () => turn(-1),
  })
  return { touchstart: begin, touchend: end, touchcancel: cancel }
}
