/*
 * Checks that ticking or unticking the shown entries keeps hidden ones, and that an empty list
 * changes nothing.
 */
import { expect, test } from 'vitest'
import { tickShown } from './tickShown'

test('"全选" ticks the shown entries, and unticks only them', () => {
  const all = tickShown(['hidden', 'B'], ['A', 'B'])
  expect(all).toEqual(['hidden', 'B', 'A'])
  expect(tickShown(all, ['A', 'B'])).toEqual(['hidden'])
  expect(tickShown(all, [])).toEqual(all)
})
