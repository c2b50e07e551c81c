import { expect, it } from 'vitest'
import { fillTab, tapEntry, tickedOf, untick } from './filterTabs'

const entries = () => [1, 2, 3].map((code) => ({ code }))

it.each([
  ['one choice: the tapped entry, also when tapped again', {}, [1, 2, 2], [2]],
  ['several choices: a tap switches', { multiple: true }, [1, 2, 3, 2], [1, 3]],
  ['several choices that stay', { multiple: true, mustCheck: true }, [1, 2, 2], [1, 2]],
])('%s', (_, kind, taps, ticked) => {
  const tab = { name: '标签', labelName: 'text', valueName: 'code', data: entries(), ...kind }
  taps.forEach((code) => tapEntry(tab, tab.data[code - 1]))
  expect(tickedOf(tab).map(({ code }) => code)).toEqual(ticked)
})

it('a reset counts at once, and a tick set before the entries load again stays', () => {
  const tab = { name: '标签', labelName: 'text', valueName: 'code', data: entries(), multiple: true }
  tapEntry(tab, tab.data[0])
  untick(tab)
  tapEntry(tab, tab.data[1])
  fillTab(tab, entries())
  expect(tickedOf(tab)).toEqual([{ code: 2, check: true }])
})
