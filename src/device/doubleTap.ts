/** Longest time in ms between the clicks of a double tap. */
const longestPause = 350
/** Longest distance in px between these clicks. */
const longestWay = 30

/**
 * Marks the second click of a double tap with `detail` 2, and the third with 3, as all other phones do: a fourth quick click begins
 * anew. An iPhone reports each tap as a single click. Clicks by keys and scripts, whose `detail` is 0, stay as they are.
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
