import { nextTick, shallowReactive } from 'vue'
import { loadAbove, type ViewLoader } from './loadView'
import { pageInSetup, type Popup } from './page'
import { topPage } from './stack'

// Dialogs and sheets that a function opens are loaded at their first use, if not before. They are drawn inside the page that is on top
// when they are opened. The back key closes them like every popup of the kit.

/** Time that a popup needs to slide or fade out of sight. */
const WAY_OUT_MS = 400

let lastPopup = 0

/* eslint-disable @typescript-eslint/no-explicit-any -- any component, whatever its properties are */
type PropsOf<View> = View extends abstract new (...args: any) => { $props: infer Props }
  ? Props
  : View extends (props: infer Props, ...args: any) => any
    ? Props
    : never
type AnswerOf<View> =
  NonNullable<PropsOf<View>> extends { onAnswer?: (answer: infer Answer) => any }
    ? unknown extends Answer
      ? undefined
      : Answer
    : undefined
/* eslint-enable @typescript-eslint/no-explicit-any */

/**
 * Opens a popup and returns its answer. The component has `show`, and emits `answer`, also when the user closes the popup by the back
 * key or a tap beside it. `props` are the component's other properties.
 * - `closed` is returned if the popup closes without an answer, for instance with its page, or by the back key while the popup is
 *   still loading.
 * - `failed` is returned if the popup's script can't be loaded; the user has been told.
 */
export async function openPopup<View, Closed>(
  load: () => Promise<{ default: View }>,
  props: Omit<PropsOf<View>, 'show' | 'onAnswer'>,
  closed: Closed,
  failed = closed,
): Promise<AnswerOf<View> | Closed> {
  type Answer = AnswerOf<View> | Closed
  const page = pageInSetup() ?? topPage()
  if (!page) return closed
  let component
  try {
    component = await loadAbove(page, load as ViewLoader)
  } catch (error) {
    console.error(error)
    return failed
  }
  if (!component || page.gone) return closed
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
    // Shows the popup only after it is drawn: popups of the kit slide in, and read their settings, when `show` turns true.
    void nextTick(() => (popup.show = !popup.answered))
  })
}
