type Tell = (size: DOMRectReadOnly) => void

const listeners = new Map<Element, Tell>()
let observer: ResizeObserver | undefined

/**
 * Tells the size of an element, at first and after each change. Returns a function that ends the watch. All elements share one
 * observer, because the page is drawn again after each observer's call: with an observer for each text, a long list would be laid
 * out once for every text.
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
