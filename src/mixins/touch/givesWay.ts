import { hasLeft } from './hasLeft'

/** Time in which a further tap selects the number again, in ms. Old phones open the keyboard slowly, and users tap once more. */
const repeatMs = 1500

/** Time until which a tap into the focused field selects the number again. */
let selectsUntil = 0
/** Field whose number the present tap selects. */
let tapped: EventTarget | null = null
/** Field that had the focus as the app went to the background. */
let left: EventTarget | null = null

const select = (field: HTMLInputElement) => field.setSelectionRange(0, field.value.length)

/**
 * Listeners for `v-on` of a field that holds a number: what the user types replaces the number. The number is selected
 * - when a tap or a key leads into the field,
 * - at a further tap within `repeatMs`, if nothing was typed meanwhile,
 * - at the first tap after the keyboard was closed.
 *
 * Any other tap sets the cursor.
 */
export const givesWay = {
  mousedown({ target }: MouseEvent) {
    const isFocused = target === document.activeElement
    tapped = isFocused && Date.now() > selectsUntil ? null : target
    if (isFocused && selectsUntil === Infinity) selectsUntil = Date.now() + repeatMs
  },
  focus({ target }: FocusEvent) {
    if (target === left) return
    selectsUntil = Date.now() + repeatMs
    select(target as HTMLInputElement)
  },
  /** Selects the number a moment after the tap: an iPhone sets the cursor only once the tap has ended. */
  click({ target }: MouseEvent) {
    setTimeout(() => {
      const field = target as HTMLInputElement
      if (field === tapped && field === document.activeElement && field.selectionStart === field.selectionEnd) select(field)
    }, 100)
  },
  input() {
    tapped = null
    selectsUntil = 0
  },
  /** Lets the next tap select the number: Android leaves the focus in the field when the back key closes the keyboard. */
  keyboardclose() {
    selectsUntil = Infinity
  },
  blur(event: FocusEvent) {
    left = hasLeft(event) ? null : event.target
  },
}
