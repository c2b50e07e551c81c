import { nextTick, shallowReactive } from 'vue'
import { loadView, type ViewLoader } from './loadView'
import { pageInSetup, type Popup } from './page'
import { topPage } from './stack'

// Dialogs and sheets are loaded when first used and drawn inside the page that asks. The back key closes them like
// every popup of the kit.

/** What a popup needs to slide or fade out of sight. */
const WAY_OUT_MS = 400

let lastPopup = 0

/**
 * `closed` is the answer when the popup goes without one: by the back key, a tap beside it, or with its page.
 * `failed` is the answer when its script can't be loaded; the user has been told.
 */
export async function openPopup<Answer>(load: ViewLoader, props: object, closed: Answer, failed = closed): Promise<Answer> {
  const page = pageInSetup() ?? topPage()
  const component = await loadView(load).catch(console.error)
  if (!component) return failed
  if (!page || page.gone) return closed
  return new Promise((resolve) => {
    const popup = shallowReactive<Popup>({
      id: ++lastPopup,
      component,
      props,
      show: false,
      answered: false,
      answer(value) {
        popup.answered = true
        popup.show = false
        resolve(value as Answer)
        setTimeout(() => (page.popups = page.popups.filter((other) => other !== popup)), WAY_OUT_MS)
      },
      leave: () => popup.answer(closed),
    })
    page.popups = [...page.popups.filter((other) => !other.answered), popup]
    // The kit's popups come in, and take their settings, when `show` turns true.
    void nextTick(() => (popup.show = !popup.answered))
  })
}
