/*
 * Checks that weeks run from Monday to Sunday, also across the ends of months and years.
 */
import { expect, it } from 'vitest'
import { weekAfter, weekOf } from './days'

// Sunday is day 0 in dayjs, so (0 + 6) % 7 goes back six days: 2025-03-02 gives 2025-02-24.
it.each([
  ['a Sunday ends its week', '2025-03-02', '2025-02-24', '2025-03-02'],
  ['a Monday begins its week', '2025-03-03', '2025-03-03', '2025-03-09'],
  ['over the turn of the year', '2025-01-01', '2024-12-30', '2025-01-05'],
  ['over the end of a leap February', '2024-02-29', '2024-02-26', '2024-03-03'],
])('%s', (_case, day, first, last) => {
  const week = weekOf(day)
  expect([week[0], week[6], week.length]).toEqual([first, last, 7])
})

it('goes on from week to week', () =>
  expect([weekAfter('2025-03-02', 1)[0], weekAfter('2025-03-02', -1)[0]]).toEqual(['2025-03-03', '2025-02-17']))
