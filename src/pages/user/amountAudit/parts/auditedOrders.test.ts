// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { type AccountCard, fetchPayoutOrder, type PayoutOrder } from '@/common/api/ams'
import { findDecided, namesOf, sharedAccount } from './auditedOrders'

vi.mock('@/common/api/ams', () => ({ fetchPayoutOrder: vi.fn() }))

const to = (cardNum?: string, cardType = 2) => ({ account: cardNum === undefined ? null : ({ cardNum, cardType } as AccountCard) })

test('an account is offered only where all payouts go to it', () => {
  expect(sharedAccount([to('a'), to('a'), to('a')])?.cardNum).toBe('a')
  for (const third of [to('b'), to('a', 1), to()]) expect(sharedAccount([to('a'), to('a'), third])).toBeUndefined()
})

test('each person of a batch is named once, also beside a namesake', () => {
  const orders = [
    ['陈思远', '13800000001'],
    ['陆承泽', '13800000002'],
    ['陈思远', '13800000001'],
    ['陈思远', '13800000003'],
  ] as const
  expect(namesOf(orders.map(([userName, userPhone]) => ({ userName, userPhone })))).toBe('陈思远、陆承泽、陈思远')
})

const noted = { checkUserName: '沈嘉宁', status: '3', remarks: '微信已转账' }

test.each<[string, Partial<PayoutOrder>, boolean]>([
  ['it waits', {}, false],
  ['it was paid so', noted, true],
  ['somebody else has noted his payment', { checkUserName: '顾明远', status: '3', remarks: '支付宝已转账' }, false],
  ['somebody else has refused it', { checkUserName: '顾明远', status: '4', remarks: '微信已转账' }, false],
  ['with another proof', { ...noted, checkImageUrl: '/1.png' }, false],
])('whether the payments of a batch were noted, by the last of them: %s', async (_case, last, isNoted) => {
  const orders: Record<string, Partial<PayoutOrder>> = { PO1: noted, PO2: last }
  vi.mocked(fetchPayoutOrder).mockImplementation(async (payOrderNo) => ({
    code: '0000',
    msg: '',
    data: { status: '2', ...orders[payOrderNo] } as PayoutOrder,
  }))
  const found = await findDecided({ payOrderNos: ['PO1', 'PO2'], status: 1, remark: '微信已转账', checkImageUrl: '' })
  expect(Boolean(found)).toBe(isNoted)
})
