import { type Ref, watch } from 'vue'

/**
 * Scrolls the page to its top when `shown` returns another value, such as the next tab. `element`: any element inside the scrolling
 * content.
 */
export function useStartAtTop(element: Ref<HTMLElement | undefined>, shown: () => unknown): void {
  watch(shown, () => element.value?.closest('[data-page-scroll]')?.scrollTo(0, 0))
}
