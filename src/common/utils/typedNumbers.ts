/**
 * Makes plain digits and points of the wide ones and the "。" that Chinese keyboards write. The cursor stays where one types.
 * False while the keyboard is still composing: what is rewritten before its end would come twice, so fields listen to that, too.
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

/** Around a number that is copied from its list of calls a phone puts marks that nobody sees. */
export const withoutMarks = (text: string) => text.replace(/[\u200e\u200f\u202a-\u202e]/g, '')
