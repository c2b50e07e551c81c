/*
 * Checks how a payment or refund without a response is judged from the server's figures: gained
 * points show a payment, and refunded fees with the same reason show a refund.
 */
import { expect, test } from 'vitest'
import type { SettleAmountRecord } from '@/common/api/settle'
import { takenBack, wasPaid } from './paidFees'

const settled = (...points: (number | string)[]) =>
  points.map((settleAmount, index) => ({ userCode: `OP${index}`, name: '', settleAmount }))

// Before the payment only OP0 is listed, with 100; OP1 counts as 0. In the last row the gains are
// 40 and 12.5: one differs from 12.5, yet they aren't 0, so the result stays undefined.
test.each<[string, ReturnType<typeof settled>, boolean | undefined]>([
  ['all people have the points', settled(112.5, '12.5'), true],
  ['no person has them', settled(100), false],
  ['only one person has them', settled(112.5, 0), undefined],
  ['a colleague has paid, too', settled(140, 12.5), undefined],
])('after a payment without a response: %s', (_case, now, isPaid) =>
  expect(wasPaid({ userCodes: ['OP0', 'OP1'], amount: '12.50' }, settled(100), now)).toBe(isPaid),
)

test("nobody can tell whether people whom the server doesn't list were paid", () =>
  expect(wasPaid({ userCodes: ['OP5'], amount: '12.50' }, settled(100), settled(100))).toBeUndefined())

// The extra F3 is ignored, and a missing refundRemark counts as the empty remark.
test.each<[string, Partial<SettleAmountRecord>[], boolean]>([
  ['all fees are refunded', [{ code: 'F3' }, { code: 'F2' }, { code: 'F1' }], true],
  ['a colleague has refunded a part', [{ code: 'F1' }], false],
  [
    'a colleague has refunded all fees',
    [
      { code: 'F1', refundRemark: '重复发放' },
      { code: 'F2', refundRemark: '重复发放' },
    ],
    false,
  ],
])('after a refund without a response: %s', (_case, refunded, isMade) =>
  expect(Boolean(takenBack({ amountCodes: ['F1', 'F2'], remark: '' }, refunded as SettleAmountRecord[]))).toBe(isMade),
)
