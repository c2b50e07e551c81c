/*
 * Checks how formChoices reads codes and titles, and that a missing list gives no choices.
 */
import { expect, test } from 'vitest'
import { formChoices } from './formChoice'

test('forms are read whatever names the server gives to their members, and forms without a code are left out', () => {
  // The first entry's empty code and title must give way to `value` and `label`.
  const sent = [
    { code: '', value: 'a', title: '', label: 'A' },
    { id: 'b', name: 'B' },
    { title: '没有编码' },
    null as never,
    { code: 'c' },
  ]
  expect(formChoices(sent)).toEqual([
    { code: 'a', title: 'A' },
    { code: 'b', title: 'B' },
    { code: 'c', title: '' },
  ])
  expect(formChoices(null)).toEqual([])
})
