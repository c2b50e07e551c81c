/*
 * Checks when a stored report counts as the one that was sent, and how its time is written. The
 * server's field is `publishSchedule` and the form's is `publishScheduled`, so both spellings here
 * are needed.
 */
import { expect, test } from 'vitest'
import { formOf, isSaved, textOf } from './dailyReportForm'

const atEight = { code: 'RB1', summarize: '收票 12 户', publishType: 2, publishScheduled: '2027-01-05 20:00:00' }
/**
 * Keeps the time of `atEight` on purpose: it must not matter for a report that goes out at once.
 */
const atOnce = { ...atEight, publishType: 1 }

test.each([
  ['at the same time', { publishType: 2, publishSchedule: '2027-01-05 20:00' }, atEight, true],
  ['at another time', { publishType: 2, publishSchedule: '2027-01-05 19:00:00' }, atEight, false],
  ['at once', {}, atEight, false],
  ['at once where the server says 0', { publishType: 0 }, atOnce, true],
  ['at once, whatever time it was to go out before', { publishType: 1, publishSchedule: '2027-01-05 19:00:00' }, atOnce, true],
])('the stored report is published %s', (_when, stored, sent, isSame) => {
  expect(isSaved({ code: 'RB1', summarize: '收票 12 户', ...stored }, sent)).toBe(isSame)
  // A different text must fail even where type and time agree.
  expect(isSaved({ code: 'RB1', summarize: '收票 13 户', ...stored }, sent)).toBe(false)
})

test('the time is sent with seconds, even if it was loaded without them', () => {
  const { publishScheduled, ...report } = atEight
  expect(textOf(formOf({ ...report, publishSchedule: '2027-01-05 20:00' }))).toMatchObject({ publishScheduled })
})
