/** An action of a card, as the page around it describes it. */
export interface BottomButton {
  name: string
  /** The button is there while this is truthy. */
  show: unknown
  /** Reported when the button is tapped. */
  index: number
  /** Inline style in the line; the menu shows names only. */
  style?: string
}

/** Up to four buttons share the line; of more, three do, and the rest waits behind "更多". */
export function placeButtons(buttons: BottomButton[]) {
  const shown = buttons.filter((button) => button.show)
  const inLine = shown.length > 4 ? 3 : shown.length
  return { shown, line: shown.slice(0, inLine), menu: shown.slice(inLine) }
}

/**
 * What a tap does: with the menu open, one of the first three buttons only closes it.
 * A button is found by its name, so of two with one name the later place counts.
 */
export function tapButton(shown: BottomButton[], button: BottomButton, menuIsOpen: boolean): 'close' | 'report' | 'report at once' {
  const place = shown.map(({ name }) => name).lastIndexOf(button.name)
  if (place > 2) return 'report at once'
  return menuIsOpen ? 'close' : 'report'
}
