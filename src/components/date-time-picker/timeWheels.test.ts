import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTimeWheels } from './timeWheels'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 4, 9, 8, 7, 6) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['a moment whose seconds are not asked for', 'YYYY-MM-DD HH:mm', true, '2024-02-29 09:30', '2024 02 29 09 30 00', '2024-02-29 09:30'],
  ['a moment to the second', 'YYYY-MM-DD HH:mm:ss', false, '2024-02-29 09:30:15', '2024 02 29 09 30 15', '2024-02-29 09:30:15'],
  ['a day', 'YYYY-MM-DD', false, '2024-02-29 09:30', '2024 02 29', '2024-02-29'],
  ['a month', 'YYYY-MM', false, '2024-02', '2024 02', '2024-02'],
  ['a time to the second', 'HH:mm:ss', false, '18:30:15', '18 30 15', '18:30:15'],
  ['a time of day', 'HH:mm', true, '18:30', '18 30 00', '18:30'],
  ['the present time without a value', 'YYYY-MM-DD HH:mm', false, '', '2025 05 09 08 07', '2025-05-09 08:07'],
  ['the present time of day without a value', 'HH:mm', false, undefined, '08 07', '08:07'],
  ['the present time for a text that is no time', 'YYYY-MM-DD HH:mm', false, '待定', '2025 05 09 08 07', '2025-05-09 08:07'],
] as const)('the wheels start at %s', (_name, format, withSeconds, value, standing, text) => {
  const { startAt, textOf } = createTimeWheels(format, { withSeconds })
  expect(startAt(value)).toEqual(standing.split(' '))
  expect(textOf(startAt(value))).toBe(text)
})

test.each([
  ['2026-07-05 10:55', '', '2026-07-05 10:55', '00 10 20 30 40 50 55'],
  ['2026-07-05 10:50', '', '2026-07-05 10:50', '00 10 20 30 40 50'],
  ['2026-07-05 23:59', '2026-07-05 00:00', '2026-07-05 23:59', '00 10 20 30 40 50 59'],
  ['', '2026-12-31 23:51', '2027-01-01 00:00', '00 10 20 30 40 50'],
  ['', '', '2025-05-09 08:10', '00 10 20 30 40 50'],
])('in steps of ten minutes, %j with the start %j opens at %s', (value, start, opened, minutes) => {
  const { startAt, textOf, columnsFor } = createTimeWheels('YYYY-MM-DD HH:mm', { minuteStep: 10, start })
  expect(textOf(startAt(value))).toBe(opened)
  expect(
    columnsFor(startAt(value))[4]
      .map((minute) => minute.value)
      .join(' '),
  ).toBe(minutes)
})

test.each([
  ['an empty end', '', '2025-07-01 09:00', '2025-07-01 09:00'],
  ['an end after its start', '2025-07-01 18:00', '2025-07-01 09:00', '2025-07-01 18:00'],
  ['an end before its start', '2025-06-30 18:00', '2025-07-01 09:00', '2025-07-01 09:00'],
  ['an empty end whose start was earlier today', '', '2025-05-09 07:00', '2025-05-09 08:07'],
  ['an empty end whose start was yesterday', null, '2025-05-08 07:00', '2025-05-08 07:00'],
  ['an empty end without a start', '', '', '2025-05-09 08:07'],
])('%s opens at a time that fits its start', (_name, end, start, opened) => {
  const { startAt, textOf } = createTimeWheels('YYYY-MM-DD HH:mm', { start })
  expect(textOf(startAt(end))).toBe(opened)
})

test.each([
  ['a plan for January', { kind: 'plan' }, '2026-12-31', ['2026-01-31'], '2027-01-31'],
  ['a plan for February by way of January', { kind: 'plan' }, '2026-12-31', ['2026-01-31', '2027-02-31'], '2027-02-28'],
  ['a plan for March', { kind: 'plan' }, '2026-12-31', ['2026-03-31'], '2026-03-31'],
  ['a plan that is turned on to March', { kind: 'plan' }, '2026-12-31', ['2026-01-31', '2027-03-31'], '2027-03-31'],
  ['a plan that is turned to January and back', { kind: 'plan' }, '2026-12-31', ['2026-01-31', '2027-12-31'], '2026-12-31'],
  ['a plan for the December after', { kind: 'plan' }, '2026-12-31', ['2026-01-31', '2028-01-31', '2028-12-31'], '2028-12-31'],
  ['a plan whose year the user turns back', { kind: 'plan' }, '2026-12-31', ['2026-01-31', '2026-01-31', '2026-02-28'], '2026-02-28'],
  ['a plan whose year the user turns first', { kind: 'plan' }, '2026-12-31', ['2028-12-31', '2028-01-31'], '2028-01-31'],
  ['a plan from January to December', { kind: 'plan' }, '2027-01-02', ['2027-12-02'], '2027-12-02'],
  ['an end', { start: '2026-12-31' }, '', ['2026-01-31'], '2027-01-31'],
  ['a filter', {}, '2026-12-31', ['2026-01-31'], '2026-01-31'],
] as const)('around New Year %s gets its year', (_name, options, value, turns, chosen) => {
  const { startAt, turnsFrom, textOf } = createTimeWheels('YYYY-MM-DD', options)
  const turn = turnsFrom(startAt(value))
  expect(textOf(turns.map((day) => turn(day.split('-'))).pop()!)).toBe(chosen)
})

test('the year of a plan follows its month only, not the minutes of a time of day', () => {
  const { turnsFrom } = createTimeWheels('HH:mm', { kind: 'plan' })
  expect(turnsFrom(['09', '12'])(['09', '01'])).toEqual(['09', '01'])
})

test('for a past event, today is the last day', () => {
  const { settle } = createTimeWheels('YYYY-MM-DD', { kind: 'past' })
  expect([settle(['2025', '05', '09']), settle(['2025', '05', '10'])]).toEqual(Array(2).fill(['2025', '05', '09']))
})

test('the wheel of days fits the month, and a year from long ago can be kept', () => {
  const { columnsFor, settle, textOf } = createTimeWheels('YYYY-MM-DD HH:mm')
  const turned = ['1999', '02', '31', '09', '00']
  const [years, , days] = columnsFor(turned)
  expect([years![0].value, years![years!.length - 1].value, days!.length]).toEqual(['1999', '2035', 28])
  expect(settle(turned)[2]).toBe('28')
  expect(textOf(turned)).toBe('1999-02-28 09:00')
})

test.each([1949, 2024])('the years begin with %s where a page says so', (firstYear) => {
  expect(createTimeWheels('YYYY', { earliest: String(firstYear) }).columnsFor(['2025'])[0][0].value).toBe(String(firstYear))
})

test('a bound narrows a wheel while all wheels before stand at the bound', () => {
  const { columnsFor, settle } = createTimeWheels('YYYY-MM-DD HH:mm', { earliest: '2024-01-01 00:00', latest: '2025-05-09 08:07' })
  const ends = (chosen: string) =>
    columnsFor(chosen.split(' '))
      .map((column) => `${column[0].value}-${column[column.length - 1].value}`)
      .join(' ')
  expect(ends('2025 05 09 08 07')).toBe('2024-2025 01-05 01-09 00-08 00-07')
  expect(ends('2025 05 08 23 59')).toBe('2024-2025 01-05 01-09 00-23 00-59')
  // The user turns to the last year: values beyond the bound go back to the bound, wheel by wheel.
  expect(settle('2025 12 31 07 30'.split(' ')).join(' ')).toBe('2025 05 09 07 30')
  expect(createTimeWheels('HH:mm', { earliest: '18:30' }).settle(['18', '05'])).toEqual(['18', '30'])
})
