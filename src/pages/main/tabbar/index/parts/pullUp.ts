import { ref } from 'vue'

interface PullUpOptions {
  /** Whether there is more than the list shows. */
  hasMore: () => boolean
  open: () => void
}

/** The scroll area that an element lies in: how far it is scrolled, and how far it could be. */
function scrollOf(element: Element) {
  const area = element.closest('.page-frame') ?? document.documentElement
  return { top: area.scrollTop, end: area.scrollHeight - area.clientHeight }
}

/**
 * A finger that goes on moving up at the end of the list stretches it and, if far enough, opens the full one.
 * A quick flick only scrolls.
 */
export function usePullUp({ hasMore, open }: PullUpOptions) {
  /** By how much the list is stretched, in px. */
  const addHeight = ref(0)
  let start = { startX: 0, startY: 0, pageY: 0, startTime: 0 }

  /** The touch's place on the page, and whether the page is scrolled to its end. The stretch itself doesn't count. */
  function find(touch: Touch, element: Element) {
    const { top, end } = scrollOf(element)
    const unstretched = end - addHeight.value
    return { pageY: touch.clientY + Math.min(top, unstretched), atEnd: top >= unstretched - 1 }
  }

  function handleTouchStart(event: TouchEvent) {
    const [touch] = event.touches
    const { pageY } = find(touch, event.currentTarget as Element)
    start = { startX: touch.clientX, startY: touch.clientY, pageY, startTime: event.timeStamp }
  }

  function handleTouchMove(event: TouchEvent) {
    const { pageY, atEnd } = find(event.touches[0], event.currentTarget as Element)
    if (!atEnd) start.pageY = pageY
    addHeight.value = Math.max(0, start.pageY - pageY)
  }

  function handleTouchEnd(event: TouchEvent) {
    const { clientX, clientY } = event.changedTouches[0]
    const isPull =
      Math.abs(start.startY - clientY) > 120 &&
      Math.abs(clientX - start.startX) < 120 &&
      addHeight.value > 44 &&
      event.timeStamp - start.startTime > 300
    if (!isPull || !hasMore()) return release()
    open()
    setTimeout(release, 300)
  }

  const release = () => void (addHeight.value = 0)

  return { addHeight, handleTouchStart, handleTouchMove, handleTouchEnd, release }
}
