import { systemInfo } from '@/device/system'

/**
 * Replaces wide digits, wide points and "。", which Chinese keyboards type, by plain digits and points. In a field for decimals on an
 * iPhone, also replaces a typed comma: in some regions the keypad has a comma and no point. All other commas stay, because they
 * separate thousands. The cursor keeps its place.
 *
 * Returns false while the keyboard is composing: a text rewritten before the end would be inserted twice. So fields also listen to the
 * end of the composition.
 */
export function narrowNumber(event: Event): boolean {
  if ((event as InputEvent).isComposing) return false
  const field = event.target as HTMLInputElement
  const cursor = field.selectionEnd!
  let plain = field.value.replace(/。/g, '.').replace(/[０-９．]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))
  const isKeypadComma = (event as InputEvent).data === ',' && systemInfo().platform === 'ios'
  if (isKeypadComma && field.getAttribute('inputmode') === 'decimal' && !plain.includes('.'))
    plain = `${plain.slice(0, cursor - 1)}.${plain.slice(cursor)}`
  if (plain !== field.value) {
    field.value = plain
    field.setSelectionRange(cursor, cursor)
  }
  return true
}
