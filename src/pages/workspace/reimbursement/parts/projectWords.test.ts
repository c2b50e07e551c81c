/*
 * Checks the wording of an activity's state and period, above all which field wins when several
 * are given or some are empty.
 */
import { expect, test } from 'vitest'
import { formatDateRange, getStatusText } from './projectWords'

// In the row with the unknown code, 7 is the first code present, so `projectStatus` isn't
// consulted and the result is "-".
test.each([
  ['a word comes before a code', { statusText: '', statusLabel: '调查进行中', status: 3 }, '调查进行中'],
  ['a code as text', { statusText: '', status: '2' }, '进行中'],
  ['a later code, where the first is missing', { status: null, workState: 1 }, '未开始'],
  ['an unknown code', { status: 7, projectStatus: 1 }, '-'],
  ['nothing', {}, '-'],
])('the state of an activity: %s', (_what, project, text) => {
  expect(getStatusText({ projectCode: '', ...project })).toBe(text)
})

// A single date stands without the separator.
test.each([
  [{ startTime: '2025-03-01', endTime: '2025-03-08' }, '2025-03-01 至 2025-03-08'],
  [{ startTime: null, endTime: '2025-03-08' }, '2025-03-08'],
  [{}, ''],
])('the period of an activity: %o', (project, text) => {
  expect(formatDateRange({ projectCode: '', ...project })).toBe(text)
})
