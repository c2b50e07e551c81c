import { expect, test } from 'vitest'
import type { SettleAmountRecord } from '@/common/api/settle'
import { takenBack, wasPaid } from './paidFees'

const settled = (...points: (number | string)[]) =>
  points.map((settleAmount, index) => ({ userCode: `OP${index}`, name: '', settleAmount }))

test.each<[string, ReturnType<typeof settled>, boolean | undefined]>([
  ['everybody has got the points', settled(112.5, '12.5'), true],
  ['nobody has', settled(100), false],
  ['only one of them has', settled(112.5, 0), undefined],
  ['somebody else has paid, too', settled(140, 12.5), undefined],
])('after a payment whose answer got lost: %s', (_case, now, isPaid) =>
  expect(wasPaid({ userCodes: ['OP0', 'OP1'], amount: '12.50' }, settled(100), now)).toBe(isPaid),
)

test.each<[string, Partial<SettleAmountRecord>[], boolean]>([
  ['all of it is back', [{ code: 'F3' }, { code: 'F2' }, { code: 'F1' }], true],
  ['somebody else has taken back a part', [{ code: 'F1' }], false],
  [
    'somebody else has taken back all of it',
    [
      { code: 'F1', refundRemark: '重复发放' },
      { code: 'F2', refundRemark: '重复发放' },
    ],
    false,
  ],
])('after a refund whose answer got lost: %s', (_case, refunded, isMade) =>
  expect(Boolean(takenBack({ amountCodes: ['F1', 'F2'], remark: '' }, refunded as SettleAmountRecord[]))).toBe(isMade),
)
