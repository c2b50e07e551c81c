import { onScopeDispose } from 'vue'
import { watchNear } from './watchNear'

/**
 * Gives what scrolls an element: at once, or as soon as its tab shows, since nothing in a hidden tab can be scrolled. Of what
 * was to be done meanwhile only the last counts.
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
