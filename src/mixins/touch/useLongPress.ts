import { usePageTimer } from '@/runtime'

const held = 400
/** The tap that ends a long press must open nothing. */
const rest = 1000
const still = 10

/** A finger that rests on an entry of a list. Give `on(…)` to its `v-on`, and ask `isOver()` before a tap does anything. */
export function useLongPress() {
  const wait = usePageTimer()
  let from: Touch | undefined
  let restsUntil = 0
  let hasActed = false
  let cancel = () => {}

  return {
    on: (act: () => void) => ({
      touchstart({ touches }: TouchEvent) {
        cancel()
        hasActed = false
        from = touches[0]
        cancel = wait(() => {
          hasActed = true
          restsUntil = Date.now() + rest
          act()
        }, held)
      },
      touchmove({ touches: [touch] }: TouchEvent) {
        if (Math.abs(touch!.pageX - from!.pageX) > still || Math.abs(touch!.pageY - from!.pageY) > still) cancel()
      },
      touchend(event: TouchEvent) {
        cancel()
        // A tap would close what has just opened under the finger.
        if (hasActed) event.preventDefault()
      },
      touchcancel: () => cancel(),
      // The phone's own menu would open as well.
      contextmenu: (event: Event) => event.preventDefault(),
    }),
    isOver: () => Date.now() >= restsUntil,
  }
}
