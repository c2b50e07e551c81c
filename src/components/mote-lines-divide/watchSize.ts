const measures = new Map<Element, () => void>()
let observer: ResizeObserver | undefined

/**
 * Calls `measure` whenever the element has another size; answers what ends that. All elements share one observer: the page is
 * drawn again after each observer's call, so with one for each text a long list would be laid out once for every text.
 */
export function watchSize(element: Element, measure: () => void): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target } of entries) measures.get(target)?.()
  })
  measures.set(element, measure)
  observer.observe(element)
  return () => {
    measures.delete(element)
    observer!.unobserve(element)
  }
}
