/** Longest time in ms, and longest distance in px, between the two clicks of a double tap. */
const [TIME, DISTANCE] = [350, 30]

/**
 * Marks the second click of a double tap with `detail` 2, as all other phones do. An iPhone reports each tap as a single click. Clicks
 * by keys and scripts, whose `detail` is 0, stay as they are.
 */
export function countDoubleTaps(): void {
  let last: MouseEvent | undefined
  window.addEventListener(
    'click',
    (event) => {
      if (!event.detail) return
      const isSecond =
        last && event.timeStamp - last.timeStamp < TIME && Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < DISTANCE
      if (isSecond) Object.defineProperty(event, 'detail', { value: 2 })
      last = event
    },
    { capture: true },
  )
}
