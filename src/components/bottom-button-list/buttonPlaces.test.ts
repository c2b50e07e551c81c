import { expect, test } from 'vitest'
import { placeButtons, tapButton } from './buttonPlaces'

const buttons = (...names: string[]) => names.map((name, index) => ({ name, index, show: !name.startsWith('-') }))
const names = (list: { name: string }[]) => list.map(({ name }) => name).join('')

test.each<[all: string, line: string, menu: string, most?: 3]>([
  ['abcd', 'abcd', ''],
  ['abcde', 'abc', 'de'],
  ['a-bcde', 'acde', ''],
  ['abcd', 'abc', 'd', 3],
  ['abc', 'abc', '', 3],
])('of the buttons %s, the line shows %s and the menu %s', (all, line, menu, most) => {
  const places = placeButtons(buttons(...(all.match(/-?./g) ?? [])), most)
  expect([names(places.line), names(places.menu)]).toEqual([line, menu])
})

test.each([
  ['a button of the line', 'abcde', 0, false, 'report'],
  ['a button of the line while the menu is open', 'abcde', 0, true, 'close'],
  ['an entry of the menu', 'abcde', 4, true, 'report at once'],
  ['the fourth of four buttons', 'abcd', 3, false, 'report at once'],
  ['the earlier of two buttons with the same name', 'abcad', 0, true, 'report at once'],
])('a tap on %s', (_name, all, tapped, menuIsOpen, result) => {
  const { shown } = placeButtons(buttons(...all))
  expect(tapButton(shown, shown[tapped], menuIsOpen)).toBe(result)
})
