import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import { watchNear } from '@/mixins/touch/watchNear'
import { watchSize } from '@/mixins/touch/watchSize'

/** Older browsers draw on: they know no way to leave something out that still counts. */
const canRest = () => CSS.supports('content-visibility', 'auto')

/**
 * Far from what shows, an element is neither laid out nor painted: a list of 500 rows costs what 60 do. Only there, as the
 * browser would also cut off what sticks out of it, and hang on it what is fixed to the screen.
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
    // In a tab that is hidden nothing has a height.
    endNear = watchNear(element.value, '1000px 0px', (entry) => rest(entry.isIntersecting ? 0 : entry.boundingClientRect.height))
  }

  onMounted(() => {
    if (!canRest()) return
    endSize = watchSize(element.value!, ({ width }) => {
      if (!width || width === knownWidth) return
      knownWidth = width
      // On a turned phone its lines break elsewhere: with its old height the list would jump on the way back to it.
      requestAnimationFrame(begin)
    })
  })
  onBeforeUnmount(() => {
    endSize()
    endNear()
  })
}
