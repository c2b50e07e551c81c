/*
 * Checks the rounding of the days left, with the clock fixed at 14:30 on 2025-03-08.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { daysLeft } from './projectRow'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, 8, 14, 30) }))
afterEach(() => void vi.useRealTimers())

// A minute beyond one full day gives 2; 待定 gives NaN, which becomes 0.
test.each([
  ['2025-03-08 23:59:59', 1],
  ['2025-03-09 14:30:00', 1],
  ['2025-03-09 14:31', 2],
  ['2025-03-08 14:30:00', 0],
  ['2025-03-01', 0],
  ['待定', 0],
])('until %s there are %i days left', (end, days) => expect(daysLeft(end)).toBe(days))
