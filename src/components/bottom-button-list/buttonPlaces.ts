/** Action of a card, as described by the page. */
export interface BottomButton<Index extends string | number = number> {
  name: string
  /** The button shows while this value is truthy. */
  show: unknown
  /** Value that a tap on the button reports. */
  index: Index
  /** Inline style in the line; the menu shows names only. */
  style?: string
}

type Named = Pick<BottomButton, 'name'>

/**
 * Divides the visible buttons: up to `most` stand in the line. If there are more, the line has the first three, and the menu behind
 * "更多" has the others.
 */
export function placeButtons<Index extends string | number>(buttons: BottomButton<Index>[], most: 3 | 4 = 4) {
  const shown = buttons.filter((button) => button.show)
  const inLine = shown.length > most ? 3 : shown.length
  return { shown, line: shown.slice(0, inLine), menu: shown.slice(inLine) }
}

/**
 * Returns the effect of a tap on a button:
 * - 'report': the page is told after the next drawing (the first three buttons).
 * - 'close': only the menu closes (the first three buttons while the menu is open).
 * - 'report at once': the page is told at once (all other buttons).
 *
 * Buttons are found by name: of two buttons with the same name, the later place counts.
 */
export function tapButton(shown: Named[], button: Named, menuIsOpen: boolean): 'close' | 'report' | 'report at once' {
  const place = shown.map(({ name }) => name).lastIndexOf(button.name)
  if (place > 2) return 'report at once'
  return menuIsOpen ? 'close' : 'report'
}
