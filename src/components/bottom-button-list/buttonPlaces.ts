/** An action of a card, as the page around it describes it. */
export interface BottomButton<Index extends string | number = number> {
  name: string
  /** The button is there while this is truthy. */
  show: unknown
  /** Reported when the button is tapped. */
  index: Index
  /** Inline style in the line; the menu shows names only. */
  style?: string
}

type Named = Pick<BottomButton, 'name'>

/** Up to `most` buttons share the line; of more, three do, and the rest waits behind "更多". */
export function placeButtons<Index extends string | number>(buttons: BottomButton<Index>[], most: 3 | 4 = 4) {
  const shown = buttons.filter((button) => button.show)
  const inLine = shown.length > most ? 3 : shown.length
  return { shown, line: shown.slice(0, inLine), menu: shown.slice(inLine) }
}

/**
 * What a tap does: with the menu open, one of the first three buttons only closes it.
 * A button is found by its name, so of two with one name the later place counts.
 */
export function tapButton(shown: Named[], button: Named, menuIsOpen: boolean): 'close' | 'report' | 'report at once' {
  const place = shown.map(({ name }) => name).lastIndexOf(button.name)
  if (place > 2) return 'report at once'
  return menuIsOpen ? 'close' : 'report'
}
