/*
 * Checks three helpers of the home page: the wording of dates, the choice of cards and the code in
 * an invitation.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { widgetsOf } from './homeWidgets'
import { getFormatRelativeDate } from './relativeDate'
import { sharedCodeIn } from './sharedCode'

// Months count from 0, so this is 2 March, half an hour before midnight. Counting elapsed hours
// instead of calendar days would call tomorrow today.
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
])('late in the evening %s is %s', (date, words) => {
  expect(getFormatRelativeDate(date)).toBe(words)
})

test('cards come in the order of the server, without those that this version lacks', () => {
  const codes = ['visitSchedule.visitScheduleComp', 'eval.x', 'parking.today', 'vote.other', 'vote.riskWarning'].map((code) => ({ code }))
  expect(widgetsOf(codes).map(({ name }) => name)).toEqual(['visitScheduleComp', 'riskComp'])
})

// Only the first marker splits the text; a second one stays in the code.
test.each([
  ['邀请您参与小区活动vexa//AB12', 'AB12'],
  ['邀请vexa//AB12vexa//', 'AB12vexa//'],
  ['vexa//AB12', undefined],
  ['一段普通的文字', undefined],
  ['', undefined],
])('the clipboard text "%s" holds the code %s', (text, code) => {
  expect(sharedCodeIn(text)).toBe(code)
})
