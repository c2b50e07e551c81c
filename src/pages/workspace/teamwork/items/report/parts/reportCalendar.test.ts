/*
 * Checks the weeks of a month, the two weeks left when the calendar is folded, and which days are
 * pale.
 */
import { expect, test } from 'vitest'
import { weeksInShort, weeksOf } from './reportCalendar'

/**
 * Writes each week as one line, with "-" for a place outside the month.
 */
const drawn = (weeks: ReturnType<typeof weeksOf>) => weeks.map((week) => week.map((cell) => cell?.date ?? '-').join(' '))

// The last value is the index of the first week in the folded calendar. 29 February 2024 is in the
// last week, index 4, so the start moves back to 3 and two weeks still show. A day in another
// month isn't found, which gives 0.
test.each([
  // This month begins on a Sunday and has exactly four weeks.
  ['2026-02', '2026-02-10', ['1 2 3 4 5 6 7', '8 9 10 11 12 13 14', '15 16 17 18 19 20 21', '22 23 24 25 26 27 28'], 1],
  ['2024-02', '2024-02-29', ['- - - - 1 2 3', '4 5 6 7 8 9 10', '11 12 13 14 15 16 17', '18 19 20 21 22 23 24', '25 26 27 28 29 - -'], 3],
  ['2024-02', '2024-02-01', ['- - - - 1 2 3', '4 5 6 7 8 9 10', '11 12 13 14 15 16 17', '18 19 20 21 22 23 24', '25 26 27 28 29 - -'], 0],
  ['2024-02', '2025-03-20', ['- - - - 1 2 3', '4 5 6 7 8 9 10', '11 12 13 14 15 16 17', '18 19 20 21 22 23 24', '25 26 27 28 29 - -'], 0],
])('the weeks of %s, seen on %s', (month, today, lines, first) => {
  const weeks = weeksOf(month, today, [])
  expect(drawn(weeks)).toEqual(lines)
  expect(drawn(weeksInShort(weeks))).toEqual(lines.slice(first, first + 2))
})

test('only today and earlier days with a report are not pale', () => {
  const marks = [
    [3, true],
    [4, false],
    [31, true],
  ].map(([monthDay, hasReportFlag]) => ({ monthDay, hasReportFlag, code: `R${String(monthDay)}` }) as never)
  // Day 4 has a mark but no report, so it is pale and its code is ignored. April has no day 31, so
  // that mark matches no cell. Day 9 is today and stays clear without a report.
  const days = weeksOf('2025-04', '2025-04-09', marks).flat()
  expect(days.flatMap((day) => (day && !day.reduceOpacity ? day.date : []))).toEqual([3, 9])
  expect(days.flatMap((day) => day?.code ?? [])).toEqual(['R3'])
})
