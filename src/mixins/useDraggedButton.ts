import { computed, ref } from 'vue'

/** In px from the left edge of the page and from its bottom. */
export interface ButtonPlace {
  left: number
  bottom: number
}

interface DraggedButtonOptions {
  start: ButtonPlace
  /** Where the button ends up when a finger wants it there. */
  keepIn: (wanted: ButtonPlace) => ButtonPlace
  /** Where it glides once the finger has let go; without an answer it stays. */
  letGo?: (left: ButtonPlace) => ButtonPlace | undefined
  tap: () => void
}

/** From here on a finger moves the button; less is a tap that trembled. */
const MOVED_FROM_PX = 6

/** A button that lies over its page and goes where a finger takes it: bind `style`, and `listeners` with `v-on`. `place` can be set. */
export function useDraggedButton({ start, keepIn, letGo, tap }: DraggedButtonOptions) {
  const place = ref(start)
  const glides = ref(false)
  let grip: { x: number; y: number; place: ButtonPlace } | undefined
  let moved = false

  function release() {
    grip = undefined
    const docked = moved ? letGo?.(place.value) : undefined
    glides.value = docked !== undefined
    if (docked) place.value = docked
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      (event.currentTarget as HTMLElement).setPointerCapture(event.pointerId)
      grip = { x: event.clientX, y: event.clientY, place: place.value }
      moved = false
      glides.value = false
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (!grip) return
      const [right, down] = [clientX - grip.x, clientY - grip.y]
      moved = moved || Math.hypot(right, down) >= MOVED_FROM_PX
      if (moved) place.value = keepIn({ left: grip.place.left + right, bottom: grip.place.bottom - down })
    },
    pointerup: release,
    pointercancel: release,
    click: () => moved || tap(),
  }

  const style = computed(() => ({
    left: `${place.value.left}px`,
    bottom: `${place.value.bottom}px`,
    touchAction: 'none' as const,
    transition: glides.value ? 'left .2s, bottom .2s' : undefined,
  }))
  return { place, style, listeners }
}
