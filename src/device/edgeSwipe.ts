import { pressBackKey } from '@/runtime'

const edge = 24
const shortest = 80

let isHeard = false

/** Returns true if a swipe that begins at this touch works as the back key. The page's own swipes ignore such a touch. */
export const meansBack = ({ clientX }: Touch) => isHeard && clientX < edge

/** Makes a swipe from the left edge work as the back key, which an iPhone lacks. */
export function goBackBySwipe(): void {
  let start: Touch | undefined
  isHeard = true
  addEventListener(
    'touchstart',
    ({ touches }) => {
      start = touches.length === 1 && meansBack(touches[0]) ? touches[0] : undefined
    },
    { passive: true },
  )
  addEventListener(
    'touchend',
    ({ changedTouches: [end] }) => {
      if (!start) return
      const across = end.clientX - start.clientX
      if (across > shortest && across > 2 * Math.abs(end.clientY - start.clientY)) pressBackKey()
      start = undefined
    },
    { passive: true },
  )
  addEventListener('touchcancel', () => (start = undefined), { passive: true })
}
