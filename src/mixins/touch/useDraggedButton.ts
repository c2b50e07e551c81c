import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { systemInfo } from '@/device/system'

export interface Size {
  width: number
  height: number
}

/** Distances from the left edge and the bottom of the page, in px. */
export interface ButtonPlace {
  left: number
  bottom: number
}

interface DraggedButtonOptions {
  start: ButtonPlace
  /** Limits a place to the allowed area, when a finger moves the button or the page changes its size. */
  keepIn: (wanted: ButtonPlace, page: Size) => ButtonPlace
  /** Returns the place to which the button glides when the finger lets go; undefined: the button stays. */
  letGo?: (left: ButtonPlace, page: Size) => ButtonPlace | undefined
  tap: () => void
}

/** Distance from which a finger moves the button. A shorter movement is a tap of a finger that trembled. */
const MOVED_FROM_PX = 6

const pageSize = (): Size => {
  const { windowWidth, windowHeight } = systemInfo()
  return { width: windowWidth, height: windowHeight }
}

/** Returns the button's place in a page that has changed its size. The button keeps its distance from the nearer edges. */
const moveAlong = ({ left, bottom }: ButtonPlace, from: Size, to: Size): ButtonPlace => ({
  left: left < from.width / 2 ? left : left + to.width - from.width,
  bottom: bottom < from.height / 2 ? bottom : bottom + to.height - from.height,
})

/** Lets a finger drag a button over its page: bind `style`, and `listeners` with `v-on`. `put` moves the button. */
export function useDraggedButton({ start, keepIn, letGo, tap }: DraggedButtonOptions) {
  const page = shallowRef(pageSize())
  const wanted = shallowRef({ place: start, page: page.value })
  const glides = ref(false)
  let grip: { x: number; y: number; place: ButtonPlace } | undefined
  let moved = false

  const put = (place: ButtonPlace) => (wanted.value = { place, page: page.value })

  // When the phone is turned or a keyboard opens, the button keeps its distance from the nearer edges. Afterwards it is back in its
  // old place.
  const place = computed(() => {
    const { place: chosen, page: former } = wanted.value
    return former === page.value ? chosen : keepIn(moveAlong(chosen, former, page.value), page.value)
  })
  const measure = () => (page.value = pageSize())
  addEventListener('resize', measure)
  onScopeDispose(() => removeEventListener('resize', measure))

  function release() {
    grip = undefined
    const docked = moved ? letGo?.(place.value, page.value) : undefined
    glides.value = docked !== undefined
    if (docked) put(docked)
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      ;(event.currentTarget as HTMLElement).setPointerCapture(event.pointerId)
      grip = { x: event.clientX, y: event.clientY, place: place.value }
      moved = false
      glides.value = false
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (!grip) return
      const [right, down] = [clientX - grip.x, clientY - grip.y]
      moved = moved || Math.hypot(right, down) >= MOVED_FROM_PX
      if (moved) put(keepIn({ left: grip.place.left + right, bottom: grip.place.bottom - down }, page.value))
    },
    pointerup: release,
    pointercancel: release,
    click: () => moved || tap(),
    // Otherwise the page would take the drag for a swipe back or a pull-down.
    touchstart: (event: TouchEvent) => event.stopPropagation(),
  }

  const style = computed(() => ({
    left: `${place.value.left}px`,
    bottom: `${place.value.bottom}px`,
    touchAction: 'none' as const,
    transition: glides.value ? 'left .2s, bottom .2s' : undefined,
  }))
  return { page, put, style, listeners }
}
