import { pressBackKey } from '@/runtime'

const edge = 24
const shortest = 80

/** A swipe from the left edge takes the place of the back key, which an iPhone lacks. */
export function goBackBySwipe(): void {
  let start: Touch | undefined
  addEventListener('touchstart', ({ touches }) => {
    start = touches.length === 1 && touches[0].clientX < edge ? touches[0] : undefined
  }, { passive: true })
  addEventListener('touchend', ({ changedTouches: [end] }) => {
    if (!start) return
    const across = end.clientX - start.clientX
    if (across > shortest && across > 2 * Math.abs(end.clientY - start.clientY)) pressBackKey()
    start = undefined
  }, { passive: true })
}
