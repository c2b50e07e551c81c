import { onMounted, useTemplateRef } from 'vue'
import { type ButtonPlace, type Size, useDraggedButton } from './useDraggedButton'

interface FloatingButtonOptions {
  /** Returns the first place of the button, once the button's size is known. */
  start: (button: Size, page: Size) => ButtonPlace
  /** Least space above and below the button, and the space between a docked button and the side of the page, in px. */
  margins: { top: number; bottom: number; side: number }
  /** Tells whether the button glides to the nearer side of the page when the finger lets go. */
  docks: () => boolean
  tap: () => void
}

/**
 * Lets a finger move a small button out of the way. Give the button `ref="button"`, and bind `style` and `listeners` as with
 * `useDraggedButton`.
 */
export function useFloatingButton({ start, margins, docks, tap }: FloatingButtonOptions) {
  const button = useTemplateRef<HTMLElement>('button')

  const { page, put, style, listeners } = useDraggedButton({
    start: { left: 0, bottom: 0 },
    keepIn: ({ left, bottom }, { height }) => ({
      left,
      bottom: Math.max(margins.bottom, Math.min(bottom, height - margins.top - button.value!.offsetHeight)),
    }),
    letGo({ left, bottom }, { width }) {
      if (!docks()) return
      const room = width - button.value!.offsetWidth
      return { left: left < room / 2 ? margins.side : room - margins.side, bottom }
    },
    tap,
  })

  onMounted(() => {
    const { offsetWidth, offsetHeight } = button.value!
    put(start({ width: offsetWidth, height: offsetHeight }, page.value))
  })

  return { style, listeners }
}
