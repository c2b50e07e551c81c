import type { BusyCall, Page } from './page'
import { mayShowOverlay } from './quiet'

export interface Busy {
  end(): void
  say(text: string): void
}

export interface BusyOptions extends Pick<BusyCall, 'sparesArrow'> {
  /** Blocks taps. A number: for at most this many ms. */
  mask?: boolean | number
}

export function cover(page: Page | undefined, text = '加载中', { mask = true, sparesArrow }: BusyOptions = {}): Busy {
  let call: BusyCall = { text, mask: Boolean(mask), sparesArrow }
  if (mayShowOverlay()) page?.busyCalls.push(call)
  const place = () => page?.busyCalls.indexOf(call) ?? -1
  function change(news: Partial<BusyCall>) {
    const position = place()
    call = { ...call, ...news }
    if (position >= 0) page!.busyCalls.splice(position, 1, call)
  }
  if (typeof mask === 'number') setTimeout(() => change({ mask: false }), mask)
  return {
    end() {
      if (place() >= 0) page!.busyCalls.splice(place(), 1)
    },
    say: (newText) => change({ text: newText }),
  }
}

/** Time after which an overlay shows that a page or popup is still loading. */
const SOON_MS = 300

/**
 * Covers `page` while another page or popup loads slowly, because each further tap could open one more. Returns a function that
 * ends the waiting and removes the overlay.
 */
export function coverSoon(page: Page | undefined): () => void {
  let overlay: Busy | undefined
  const timer = setTimeout(() => (overlay = cover(page)), SOON_MS)
  return () => {
    clearTimeout(timer)
    overlay?.end()
  }
}
