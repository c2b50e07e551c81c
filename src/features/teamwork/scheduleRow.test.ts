/*
 * Checks when a schedule counts as over, with the clock fixed at noon.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isOver } from './scheduleRow'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2025-03-05T12:00:00') }))
afterEach(() => void vi.useRealTimers())

// The last two rows are listed under 2025-03-04 and end on 2025-03-06: only the whole-day one is
// over, because its listed day has passed.
it.each([
  ['still to come', '2025-03-05 12:30:00', 0, '2025-03-05', false],
  ['ended', '2025-03-05 11:30:00', 0, '2025-03-05', true],
  ['today, all day', '2025-03-05 23:59:00', 1, '2025-03-05', false],
  ['yesterday, in a schedule of several whole days', '2025-03-06 23:59:00', 1, '2025-03-04', true],
  ['yesterday, in a schedule that goes on', '2025-03-06 18:00:00', 0, '2025-03-04', false],
])('is over: %s', (_case, endDateValue, allDayFlag, day, over) => expect(isOver({ endDateValue, allDayFlag }, day)).toBe(over))
