/** A tap has just led into it. */
let tapped: EventTarget | null = null
/** It had the focus as the app went to the background. */
let left: EventTarget | null = null

const select = (field: HTMLInputElement) => field.setSelectionRange(0, field.value.length)

/**
 * For `v-on` of a field that holds a number: what stands there gives way to what one types. It is selected as a tap or a key
 * leads into the field; a further tap sets the cursor.
 */
export const givesWay = {
  mousedown({ target }: MouseEvent) {
    tapped = target === document.activeElement ? null : target
  },
  focus({ target }: FocusEvent) {
    if (target !== left) select(target as HTMLInputElement)
  },
  /** iPhones set the cursor only once the tap has ended. */
  click({ target }: MouseEvent) {
    setTimeout(() => {
      const field = target as HTMLInputElement
      if (field === tapped && field === document.activeElement && field.selectionStart === field.selectionEnd) select(field)
    }, 100)
  },
  input() {
    tapped = null
  },
  blur({ target }: FocusEvent) {
    left = target === document.activeElement ? target : null
  },
}
