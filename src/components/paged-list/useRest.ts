import { onBeforeUnmount, onMounted, type Ref } from 'vue'
import { watchNear } from '@/mixins/watchNear'

/** Older browsers draw on: they know no way to leave something out that still counts. */
const canRest = () => CSS.supports('content-visibility', 'auto')

/**
 * Far from what shows, an element is neither laid out nor painted: a list of 500 rows costs what 60 do. Only there, as the
 * browser would also cut off what sticks out of it, and hang on it what is fixed to the screen.
 */
export function useRest(element: Readonly<Ref<HTMLElement | undefined>>): void {
  let end = () => {}
  onMounted(() => {
    if (!canRest()) return
    const { style } = element.value!
    end = watchNear(element.value!, '1000px 0px', ({ isIntersecting, boundingClientRect: { height } }) => {
      // In a tab that is hidden nothing has a height.
      const rests = !isIntersecting && height > 0
      style.height = rests ? `${height}px` : ''
      style.setProperty('content-visibility', rests ? 'auto' : '')
    })
  })
  onBeforeUnmount(() => end())
}
