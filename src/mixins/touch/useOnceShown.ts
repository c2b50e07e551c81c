import { onScopeDispose } from 'vue'
import { watchNear } from './watchNear'

/**
 * Returns a function that runs `scroll` at once if the element is visible, or else as soon as the element shows: nothing in a hidden
 * tab can be scrolled. Of several calls meanwhile only the last one counts.
 */
export function useOnceShown(): (element: HTMLElement, scroll: () => void) => void {
  let end = () => {}
  onScopeDispose(() => end())
  return (element, scroll) => {
    end()
    if (element.offsetParent) return scroll()
    end = watchNear(element, '0px', ({ isIntersecting }) => {
      if (!isIntersecting) return
      end()
      scroll()
    })
  }
}
