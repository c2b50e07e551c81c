import { type Ref, watch } from 'vue'

/** Another record in place of the last one begins at the top of its page. `element` is any that the page shows. */
export function useStartAtTop(element: Ref<HTMLElement | undefined>, shown: () => unknown): void {
  watch(shown, () => element.value?.closest('[data-page-scroll]')?.scrollTo(0, 0))
}
