import type { Component } from 'vue'
import { coverSoon } from './cover'
import { type Overlay, type Page, removeOverlay } from './page'
import { toast } from './toast'

export type ViewLoader = () => Promise<{ default: Component }>

/** Pages, dialogs and sheets come with their first use. One that can't be fetched says so: a tap never seems dead. */
export async function loadView(load: ViewLoader, isWanted = () => true): Promise<Component> {
  try {
    return (await load()).default
  } catch (error) {
    if (isWanted()) void toast('网络异常，请检查网络后重试')
    throw error
  }
}

/**
 * For what opens above a page. It counts as open from now on: where its script takes a while, no further tap puts another one on
 * top, and the back key takes it back. Undefined: it was taken back; whatever becomes of the script then, nobody hears of it.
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
