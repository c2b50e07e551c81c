import { expect, it } from 'vitest'
import { tapEntry, tickedOf, unticked } from './filterTabs'

it.each([
  ['one choice: the tapped entry, also when tapped again', {}, [1, 2, 2], [2]],
  ['several choices: a tap switches', { multiple: true }, [1, 2, 3, 2], [1, 3]],
  ['several choices that stay', { multiple: true, mustCheck: true }, [1, 2, 2], [1, 2]],
])('%s', (_, kind, taps, ticked) => {
  const tab = { name: '标签', labelName: 'text', valueName: 'code', data: unticked([1, 2, 3].map((code) => ({ code }))), ...kind }
  taps.forEach((code) => tapEntry(tab, tab.data[code - 1]!))
  expect(tickedOf(tab).map(({ code }) => code)).toEqual(ticked)
})
