/*
 * Checks how amounts are read, rounded, grouped and summed. Each table row goes through
 * `amountText` twice, plain and grouped, while the other tests cover sums and typed texts.
 */
import { expect, test } from 'vitest'
import { type Amount, amountOf, amountText, sumOfAmounts } from './amounts'

test.each<[Amount, string, string]>([
  [1.005, '1.01', '1.01'],
  ['-1.005', '-1.01', '-1.01'],
  [8.345, '8.35', '8.35'],
  [2.5 * 19.99, '49.98', '49.98'],
  [1.0049, '1.00', '1.00'],
  ['-0.004', '0.00', '0.00'],
  [1e-7, '0.00', '0.00'],
  ['1,234,567.5', '1234567.50', '1,234,567.50'],
  [999.995, '1000.00', '1,000.00'],
  ['.5', '0.50', '0.50'],
  [null, '0.00', '0.00'],
  ['', '0.00', '0.00'],
  ['  ', '0.00', '0.00'],
  ['待核算', '待核算', '0.00'],
  [NaN, '0.00', '0.00'],
])('%s reads %s, grouped %s', (amount, plain, grouped) => {
  expect(amountText(amount)).toBe(plain)
  expect(amountText(amount, { grouped: true, noNumber: '0.00' })).toBe(grouped)
})

test('a sum is rounded once, at its end', () => {
  // Three times 40 units makes 120, or 0.012, which becomes 0.01. Rounding each amount first would
  // give 0.00.
  expect(amountText(sumOfAmounts(['0.004', 0.004, '0.004', null, '-']))).toBe('0.01')
  // Plain addition of these fractions leaves a tiny remainder instead of 0.
  expect(sumOfAmounts([0.1, 0.2, -0.3])).toBe(0)
  expect(sumOfAmounts(['1,200.10', 0.2])).toBe(1200.3)
  expect(sumOfAmounts([2.5 * 19.99])).toBe(49.975)
})

test('a typed text counts as empty until it contains a number', () => {
  expect(['', '.', '-', '-.', '0', '12.50'].map(amountOf)).toEqual([undefined, undefined, undefined, undefined, 0, 12.5])
})
