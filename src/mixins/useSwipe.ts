import { onScopeDispose } from 'vue'
import { meansBack } from '@/device/edgeSwipe'

interface Swipes {
  /** How quick the finger must be, in ms. */
  within: number
  /** Whether it has moved far enough, in px. */
  isFar: (distance: number) => boolean
  /** To the left, towards what comes next. */
  left?: () => void
  right?: () => void
}

/** A finger that moves across an element; give `begin`, `end` and `cancel` to its `touchstart`, `touchend` and `touchcancel`. */
export function useSwipe({ within, isFar, left, right }: Swipes) {
  let start: { at: number, x: number, y: number } | undefined

  // A mouse that was the finger also clicks on what lies under it at the end.
  const stop = (event: Event) => event.stopPropagation()
  const letClick = () => removeEventListener('click', stop, true)
  function holdClick() {
    addEventListener('click', stop, true)
    setTimeout(letClick)
  }
  onScopeDispose(letClick)

  return {
    begin({ touches }: TouchEvent) {
      const [touch] = touches
      start = touches.length === 1 && !meansBack(touch) ? { at: Date.now(), x: touch.pageX, y: touch.pageY } : undefined
    },
    end({ changedTouches: [{ pageX, pageY }] }: TouchEvent) {
      if (!start || Date.now() - start.at >= within) return
      const across = pageX - start.x
      const follow = across < 0 ? left : right
      if (!follow || !isFar(Math.abs(across)) || Math.abs(across) < Math.abs(pageY - start.y)) return
      holdClick()
      follow()
    },
    cancel() {
      start = undefined
    },
  }
}
