/**
 * Replaces wide digits, wide points and "。", which Chinese keyboards type, by plain digits and points. The cursor keeps its place.
 * Returns false while the keyboard is composing: a text rewritten before the end would be inserted twice. So fields also listen to
 * the end of the composition.
 */
export function narrowNumber(event: Event): boolean {
  if ((event as InputEvent).isComposing) return false
  const field = event.target as HTMLInputElement
  const plain = field.value.replace(/。/g, '.').replace(/[０-９．]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))
  if (plain !== field.value) {
    const cursor = field.selectionEnd
    field.value = plain
    field.setSelectionRange(cursor, cursor)
  }
  return true
}

/** Removes the invisible marks that a phone puts around a number copied from its list of calls. */
export const withoutMarks = (text: string) => text.replace(/[\u200e\u200f\u202a-\u202e]/g, '')
