import { ref } from 'vue'

interface PullUpOptions {
  /** Tells whether there are more entries than the list shows. */
  hasMore: () => boolean
  open: () => void
}

/** Returns how far the scroll area around an element is scrolled, and how far it can be scrolled. */
function scrollOf(element: Element) {
  const area = element.closest('.page-frame') ?? document.documentElement
  return { top: area.scrollTop, end: area.scrollHeight - area.clientHeight }
}

/**
 * Opens the full list after the user has pulled up at the end of a short list. The short list stretches during the pull. A quick flick
 * opens nothing.
 */
export function usePullUp({ hasMore, open }: PullUpOptions) {
  /** Height in px by which the list is stretched. */
  const addHeight = ref(0)
  let start = { startX: 0, startY: 0, pageY: 0, startTime: 0 }

  /** Returns the position of the touch on the page, and whether the page is scrolled to its end. The stretched part doesn't count. */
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
