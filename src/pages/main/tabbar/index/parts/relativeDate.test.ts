/*
 * Checks the wording of dates shortly before midnight, when elapsed hours and calendar days
 * differ. Five days ahead still reads as a distance, six as month and day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getFormatRelativeDate } from './relativeDate'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, 2, 23, 30) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2025-03-02', '今天'],
  ['2025-03-03', '明天'],
  ['2025-03-04', '2天后'],
  ['2025-03-07', '5天后'],
  ['2025-03-08', '03-08'],
  ['2025-03-01', '昨天'],
  ['2025-02-28', '前天'],
  ['2025-02-26', '4天前'],
  ['2025-02-24', '02-24'],
  [undefined, ''],
])('late in the evening %s is %s', (date, words) => {
  expect(getFormatRelativeDate(date)).toBe(words)
})
