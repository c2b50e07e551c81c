import { afterEach, expect, test, vi } from 'vitest'
import { plainTime, readTime } from './timeTexts'

const at = (...parts: [number, number, number, number?, number?, number?]) => {
  const [year, month, ...rest] = parts
  return new Date(year, month - 1, ...(rest as [number])).getTime()
}

test.each([
  ['2024-05-31', at(2024, 5, 31), at(2024, 5, 31, 23, 59, 59), '2024-05-31'],
  ['2024-05-31 18:00', at(2024, 5, 31, 18), at(2024, 5, 31, 18, 0, 59), '2024-05-31 18:00'],
  ['2024-05-31 18:00:30', at(2024, 5, 31, 18, 0, 30), at(2024, 5, 31, 18, 0, 30), '2024-05-31 18:00:30'],
  ['2024-05-31 18:00:30.0', at(2024, 5, 31, 18, 0, 30), at(2024, 5, 31, 18, 0, 30), '2024-05-31 18:00:30'],
  ['2024/5/3 8:30', at(2024, 5, 3, 8, 30), at(2024, 5, 3, 8, 30, 59), '2024-05-03 08:30'],
  ['2024年03月05日', at(2024, 3, 5), at(2024, 3, 5, 23, 59, 59), '2024-03-05'],
  [String(at(2024, 5, 31, 18) / 1000), at(2024, 5, 31, 18), at(2024, 5, 31, 18), '2024-05-31 18:00'],
  [at(2024, 5, 31, 18), at(2024, 5, 31, 18), at(2024, 5, 31, 18), '2024-05-31 18:00'],
  [new Date(at(2024, 5, 31, 18)).toISOString(), at(2024, 5, 31, 18), at(2024, 5, 31, 18), '2024-05-31 18:00'],
  ['2024-05-31T18:00:00+00:00', Date.UTC(2024, 4, 31, 18), Date.UTC(2024, 4, 31, 18), undefined],
  ['待定', undefined, undefined, ''],
  ['', undefined, undefined, ''],
  [null, undefined, undefined, ''],
])('the time %s', (value, begins, lasts, plain) => {
  expect([readTime(value), readTime(value, { lasting: true })]).toEqual([begins, lasts])
  if (plain !== undefined) expect(plainTime(value)).toBe(plain)
})

test.each([
  ['2019', 'YYYY', '2019-01-01 00:00:00'],
  ['20190305', 'YYYYMMDD', '2019-03-05 00:00:00'],
  ['190305', 'YYMMDD', '2019-03-05 00:00:00'],
  ['201903050930', 'YYYYMMDDHHmm', '2019-03-05 09:30:00'],
  ['0930', 'HHmm', '2000-01-01 09:30:00'],
  ['2019-03-05', 'YYYYMMDD', '2019-03-05'],
  [String(at(2024, 5, 31, 18) / 1000), 'YYYYMMDD', '2024-05-31 18:00'],
])('the time %s of a field with the format %s', (value, format, plain) => expect(plainTime(value, format)).toBe(plain))

afterEach(() => vi.restoreAllMocks())

test.each(['2026-12', '2026年12月'])('an iPhone, which reads no date without a day, reads the month %s', (month) => {
  const { parse } = Date
  vi.spyOn(Date, 'parse').mockImplementation((text) => (/^\d+\/\d+\/?$/.test(text) ? NaN : parse(text)))
  expect(readTime(month)).toBe(at(2026, 12, 1))
})
