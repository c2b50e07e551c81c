// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { AccountCard, PayoutDecision, PayoutOrder } from '@/common/api/ams'
import { isDecidedAs, sharedAccount } from './auditedOrders'

const to = (cardNum?: string, cardType = 2) => ({ account: cardNum === undefined ? null : ({ cardNum, cardType } as AccountCard) })

test('an account is offered only where all payouts go to it', () => {
  expect(sharedAccount([to('a'), to('a'), to('a')])?.cardNum).toBe('a')
  for (const third of [to('b'), to('a', 1), to()]) expect(sharedAccount([to('a'), to('a'), third])).toBeUndefined()
})

test.each<[string, Partial<PayoutOrder>, boolean]>([
  ['it waits', {}, false],
  ['it was paid so', { checkUserName: '沈嘉宁', status: '3', remarks: '微信已转账' }, true],
  ['somebody else has noted his payment', { checkUserName: '顾明远', status: '3', remarks: '支付宝已转账' }, false],
  ['somebody else has refused it', { checkUserName: '顾明远', status: '4', remarks: '微信已转账' }, false],
])('whether a payment was noted: %s', (_case, order, isNoted) => {
  const decision: PayoutDecision = { status: 1, remark: '微信已转账', checkImageUrl: '' }
  expect(isDecidedAs({ status: '2', ...order } as PayoutOrder, decision)).toBe(isNoted)
})
