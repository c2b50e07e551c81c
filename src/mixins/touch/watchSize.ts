type Tell = (size: DOMRectReadOnly) => void

const listeners = new Map<Element, Tell>()
let observer: ResizeObserver | undefined

/**
 * Tells at first, and whenever it changes, how large an element is; answers what ends that. All elements share one observer: the
 * page is drawn again after each observer's call, so with one for each text a long list would be laid out once for every text.
 */
export function watchSize(element: Element, tell: Tell): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target, contentRect } of entries) listeners.get(target)?.(contentRect)
  })
  listeners.set(element, tell)
  observer.observe(element)
  return () => {
    listeners.delete(element)
    observer!.unobserve(element)
  }
}
