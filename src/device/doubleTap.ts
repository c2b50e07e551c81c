/** Longest time in ms between the clicks of a double tap. */
const longestPause = 350
/** Longest distance in px between these clicks. */
const longestWay = 30

/**
 * Makes an iPhone count quick taps as other phones do: the `detail` of their clicks is 1, 2, 3, then 1 again. Without this, an iPhone
 * reports each tap as a single click. Clicks by keys and scripts keep their `detail` of 0.
 */
export function countDoubleTaps(): void {
  let last: MouseEvent | undefined
  let count = 0
  window.addEventListener(
    'click',
    (event) => {
      if (!event.detail) return
      const isRepeated =
        last &&
        event.timeStamp - last.timeStamp < longestPause &&
        Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < longestWay
      count = isRepeated ? (count % 3) + 1 : 1
      if (count > 1) Object.defineProperty(event, 'detail', { value: count })
      last = event
    },
    { capture: true },
  )
}
