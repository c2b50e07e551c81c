/*
 * Checks calTimeFormat with a fixed present passed in. At 15:00, an age of three minutes is new,
 * exactly five shows the time, and a message from the future also counts as new.
 */
import { expect, test } from 'vitest'
import { calTimeFormat } from './timeLabel'

test.each([
  ['2025-03-07 14:57:00', '刚刚'],
  ['2025-03-07 15:20:00', '刚刚'],
  ['2025-03-07 14:55:00', '14:55'],
  ['2025-03-07 08:05:00', '08:05'],
  ['2025-03-06 23:59:59', '昨天'],
  ['2025-03-05 00:00:00', '前天'],
  ['2025-03-04 23:59:59', '25/3/4'],
  ['2024-12-31 12:00:00', '24/12/31'],
  [undefined, ''],
])('a message of %s reads %s in the afternoon of 7 March', (issued, label) => {
  expect(calTimeFormat(issued, new Date(2025, 2, 7, 15, 0))).toBe(label)
})

test('a message from the last minutes of yesterday is still new after midnight', () => {
  expect(calTimeFormat('2025-03-06 23:58:00', new Date(2025, 2, 7, 0, 1))).toBe('刚刚')
})
