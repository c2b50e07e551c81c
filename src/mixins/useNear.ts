import { onBeforeUnmount, onMounted, type Ref, ref } from 'vue'
import { scrollParent } from './scrollParent'

/** Whether an element has been on the screen, or not far from it: for what costs too much to be done for a whole list at once. */
export function useNear(element: Readonly<Ref<HTMLElement | undefined>>): Readonly<Ref<boolean>> {
  const isNear = ref(false)
  let observer: IntersectionObserver | undefined
  onMounted(() => {
    observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return
        isNear.value = true
        observer!.disconnect()
      },
      { root: scrollParent(element.value!), rootMargin: '400px 0px' },
    )
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => observer?.disconnect())
  return isNear
}
