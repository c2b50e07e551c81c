/*
 * Checks that a text amount with a thousands separator and a plain number are added correctly.
 */
import { expect, test } from 'vitest'
import { unregistered } from './spendingWords'

test('money that is being returned counts as not registered', () =>
  expect(unregistered({ noRegTotalAmount: '13,000.00', returnTotalAmount: 450.5 })).toBe(13450.5))
