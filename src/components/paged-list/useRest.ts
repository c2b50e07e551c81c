import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import { watchNear } from '@/mixins/touch/watchNear'
import { watchSize } from '@/mixins/touch/watchSize'

/** Without `content-visibility`, all rows are always rendered. */
const canRest = () => CSS.supports('content-visibility', 'auto')

/**
 * Lets an element rest while it is far from the visible part of the page: the browser neither lays it out nor paints it, so a list of
 * 500 rows costs as much as a list of 60 rows. Close to the visible part an element never rests, because `content-visibility` cuts off
 * content that sticks out of the element, and lets parts scroll along that should stay fixed on the screen.
 */
export function useRest(element: Readonly<Ref<HTMLElement | undefined>>): void {
  let endNear = () => {}
  let endSize = () => {}
  let knownWidth = 0

  function rest(height: number) {
    const { style } = element.value!
    style.height = height ? `${height}px` : ''
    style.setProperty('content-visibility', height ? 'auto' : '')
  }

  function begin() {
    endNear()
    if (!element.value) return
    rest(0)
    // In a hidden tab the height is 0, and the element doesn't rest.
    endNear = watchNear(element.value, '1000px 0px', (entry) => rest(entry.isIntersecting ? 0 : entry.boundingClientRect.height))
  }

  onMounted(() => {
    if (!canRest()) return
    endSize = watchSize(element.value!, ({ width }) => {
      if (!width || width === knownWidth) return
      knownWidth = width
      // On a turned phone, lines break elsewhere. With the old height, the list would jump when the user scrolls back.
      requestAnimationFrame(begin)
    })
  })
  onBeforeUnmount(() => {
    endSize()
    endNear()
  })
}
