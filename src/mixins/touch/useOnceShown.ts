import { onScopeDispose } from 'vue'
import { watchNear } from './watchNear'

/**
 * Returns a function that scrolls an element: at once, or as soon as its tab shows, because nothing in a hidden tab can be
 * scrolled. Of several calls meanwhile only the last one counts.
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
