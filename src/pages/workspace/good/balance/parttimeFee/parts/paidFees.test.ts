import { expect, test } from 'vitest'
import { wasPaid } from './paidFees'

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
