import { afterFrame } from './afterFrame'
import { scrollParent } from './scrollParent'

type Tell = (entry: IntersectionObserverEntry) => void

interface Watch {
  observer: IntersectionObserver
  listeners: Map<Element, Tell>
}

/**
 * Observers by scrolling element and margin. Elements share them, because a long list has hundreds of elements, and each observer
 * costs time in every frame.
 */
const watches = new WeakMap<object, Map<string, Watch>>()

function watchOf(root: HTMLElement | null, rootMargin: string): Watch {
  const around = watches.get(root ?? window) ?? new Map<string, Watch>()
  watches.set(root ?? window, around)
  const known = around.get(rootMargin)
  if (known) return known
  const listeners = new Map<Element, Tell>()
  const observer = new IntersectionObserver((entries) => entries.forEach((entry) => listeners.get(entry.target)?.(entry)), {
    root,
    rootMargin,
  })
  const watch = { observer, listeners }
  around.set(rootMargin, watch)
  return watch
}

/**
 * Tells whether an element is on the screen or within a `margin` around it, at first and after each change. Returns a function that
 * ends the watch. The watch begins after the next frame: if it began at once, the browser would have to lay out the page just for this
 * question.
 */
export function watchNear(element: HTMLElement, margin: string, tell: Tell): () => void {
  let watch: Watch | undefined
  let ended = false
  afterFrame(() => {
    if (ended || !element.isConnected) return
    watch = watchOf(scrollParent(element), margin)
    watch.listeners.set(element, tell)
    watch.observer.observe(element)
  })
  return () => {
    ended = true
    watch?.listeners.delete(element)
    watch?.observer.unobserve(element)
  }
}
