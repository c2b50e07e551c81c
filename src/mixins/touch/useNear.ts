import { onBeforeUnmount, onMounted, type Ref, ref } from 'vue'
import { watchNear } from './watchNear'

/** Tells whether an element has been on the screen or close to it. For work that is too costly for a whole list at once. */
export function useNear(element: Readonly<Ref<HTMLElement | undefined>>): Readonly<Ref<boolean>> {
  const isNear = ref(false)
  let end = () => {}
  onMounted(() => {
    end = watchNear(element.value!, '400px 0px', ({ isIntersecting }) => {
      if (!isIntersecting) return
      isNear.value = true
      end()
    })
  })
  onBeforeUnmount(() => end())
  return isNear
}
