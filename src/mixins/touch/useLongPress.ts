import { usePageTimer } from '@/runtime'

const held = 400
/** Time after a long press in which a tap opens nothing, in ms: the tap only ends the long press. */
const rest = 1000
const still = 10

/**
 * Notices a finger that rests on an entry of a list. Give `on(…)` to the entry's `v-on`. Before a tap does anything, check
 * `isOver()`: the tap may only be the end of a long press.
 */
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
        // The tap that follows would close what has just opened under the finger.
        if (hasActed) event.preventDefault()
      },
      touchcancel: () => cancel(),
      // Otherwise the phone's own menu would open as well.
      contextmenu: (event: Event) => event.preventDefault(),
    }),
    isOver: () => Date.now() >= restsUntil,
  }
}
