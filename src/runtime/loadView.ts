import type { Component } from 'vue'
import { coverSoon } from './cover'
import { type Overlay, type Page, removeOverlay } from './page'
import { toast } from './toast'

export type ViewLoader = () => Promise<{ default: Component }>

/** Loads the script of a page, dialog or sheet at its first use. A failure shows a toast, so that no tap seems dead. */
export async function loadView(load: ViewLoader, isWanted = () => true): Promise<Component> {
  try {
    return (await load()).default
  } catch (error) {
    if (isWanted()) void toast('网络异常，请检查网络后重试')
    throw error
  }
}

/**
 * Loads a page or popup that opens above `page` or in its place. While the script loads, an overlay blocks further taps after a
 * moment. With `mayBeTakenBack`, the back key cancels the opening: the function then returns undefined, and no toast shows if the
 * script fails.
 */
export function loadAbove(page: Page | undefined, load: ViewLoader, mayBeTakenBack = true): Promise<Component | undefined> {
  return new Promise((resolve, reject) => {
    let isWanted = true
    const uncover = coverSoon(page)
    const onItsWay: Overlay = {
      isOnItsWay: true,
      close() {
        isWanted = false
        endWaiting()
        resolve(undefined)
      },
    }
    const endWaiting = () => {
      uncover()
      if (page) removeOverlay(page, onItsWay)
    }
    if (mayBeTakenBack) page?.overlays.push(onItsWay)
    loadView(load, () => isWanted)
      .finally(endWaiting)
      .then(resolve, reject)
  })
}
