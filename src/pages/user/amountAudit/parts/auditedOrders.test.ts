// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { type AccountCard, fetchPayoutOrder, type PayoutOrder } from '@/common/api/ams'
import { findDecided, namesOf, sharedAccount } from './auditedOrders'

vi.mock('@/common/api/ams', () => ({ fetchPayoutOrder: vi.fn() }))

/**
 * Called without a number, it gives a payout whose `account` is null.
 */
const to = (cardNum?: string, cardType = 2) => ({ account: cardNum === undefined ? null : ({ cardNum, cardType } as AccountCard) })

test('an account is shown only if all payouts go to it', () => {
  expect(sharedAccount([to('a'), to('a'), to('a')])?.cardNum).toBe('a')
  // The third payout differs by number, by type alone, or by having no account; one difference is
  // enough to hide the account.
  for (const third of [to('b'), to('a', 1), to()]) expect(sharedAccount([to('a'), to('a'), third])).toBeUndefined()
})

// People are told apart by name and phone together: the third entry repeats the first and is
// dropped, while the fourth shares the name but has another phone, so 陈思远 appears twice.
test('each person of a batch is named once, and two people with the same name are both named', () => {
  const orders = [
    ['陈思远', '13800000001'],
    ['陆承泽', '13800000002'],
    ['陈思远', '13800000001'],
    ['陈思远', '13800000003'],
  ] as const
  expect(namesOf(orders.map(([userName, userPhone]) => ({ userName, userPhone })))).toBe('陈思远、陆承泽、陈思远')
})

const noted = { checkUserName: '沈嘉宁', status: '3', remarks: '微信已转账' }

// PO1 matches the decision in every case, so PO2 alone settles the result. An empty `last` leaves
// status '2' without an auditor, which counts as undecided.
test.each<[string, Partial<PayoutOrder>, boolean]>([
  ['the payment still waits', {}, false],
  ['the payment has the same remark', noted, true],
  ['a colleague has noted another payment', { checkUserName: '顾明远', status: '3', remarks: '支付宝已转账' }, false],
  ['a colleague has refused the payment', { checkUserName: '顾明远', status: '4', remarks: '微信已转账' }, false],
  ['the payment has another picture', { ...noted, checkImageUrl: '/1.png' }, false],
])('a batch counts as decided only if its last payment was noted in the same way: %s', async (_case, last, isNoted) => {
  const orders: Record<string, Partial<PayoutOrder>> = { PO1: noted, PO2: last }
  vi.mocked(fetchPayoutOrder).mockImplementation(async (payOrderNo) => ({
    code: '0000',
    msg: '',
    data: { status: '2', ...orders[payOrderNo] } as PayoutOrder,
  }))
  // `status: 1` corresponds to order status '3', so '4' fails even with the same remark.
  const found = await findDecided({ payOrderNos: ['PO1', 'PO2'], status: 1, remark: '微信已转账', checkImageUrl: '' })
  expect(Boolean(found)).toBe(isNoted)
})
