/*
 * Checks through the handlers that paying, refunding and exchanging points keep the fee overview
 * and the point balance in step. The tests follow OP1001 on one channel of one activity. They
 * share a login, and `reset` runs before each one, because the fixed amounts hold only for the
 * initial records.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { PageOfFees, ParttimeFeeItem } from '@/common/api/settle'
import { accountCards } from '../../records/money/accountCards'
import { decidePayout, exchangePoints, pointsOf } from '../../records/money/points'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const channel = { activityCode: 'VS1201', channel: 1 }
const payment = { ...channel, amountType: 1, amountTypeText: '', serviceDate: '2025-03-05', servicePeriod: '1', remark: '' }
const own = async (): Promise<ParttimeFeeItem> =>
  (await get('/settle/server/amount/overview', channel)).itemList.find(({ userCode }: ParttimeFeeItem) => userCode === 'OP1001')
/**
 * Type 4 gives only the fees that can still be refunded.
 */
const records = (type: number): Promise<PageOfFees> =>
  get('/settle/server/amount/page', { ...channel, userCode: 'OP1001', type, pageSize: -1 })

it('each person gets the whole amount, and loses it when the fee is taken back', async () => {
  const { settleAmount } = await own()
  // Two people and 12.5: each is to get 12.5, not 6.25.
  await post('/settle/server/amount/paying', { ...payment, userCodes: ['OP1001', 'OP5002'], amount: '12.5' })
  expect((await own()).settleAmount).toBe(Number(settleAmount) + 12.5)
  // The payment raises the balance of 12860 by 12.5.
  expect(await get('/ams/balance/user/all')).toBe(12872.5)
  // The first refundable row has to be the fee just paid; the refunded total of 12.50 below
  // confirms it.
  const { data } = await records(4)
  expect(await post('/settle/server/amount/refund', { ...channel, userCode: 'OP1001', amountCodes: [data[0].code], remark: '' })).toEqual({
    success: true,
    totalAmount: '12.50',
  })
  expect((await own()).settleAmount).toBe(settleAmount)
  expect(await get('/ams/balance/user/all')).toBe(12860)
})

it('exchanged points can no longer be refunded, unless the exchange is refused', async () => {
  // Both are read before the exchange, which empties this list. `attach` is compared again at the
  // end.
  const { data, attach } = await records(4)
  const refund = { ...channel, userCode: 'OP1001', amountCodes: [data[0].code], remark: '' }
  const order = exchangePoints('OP1001', accountCards[0])
  // The whole balance moves to `paying`: 12860 and the 1200 already there make 14060.
  expect(pointsOf('OP1001')).toEqual({ all: 0, paying: 14060, paid: 3600 })
  // The refusal is a normal answer with `success: false`, not a failed call.
  expect((await post('/settle/server/amount/refund', refund)).success).toBe(false)
  expect((await records(4)).data).toEqual([])
  // Refusing the exchange gives the points back, so the same fees are refundable again.
  decidePayout(order, false, {})
  expect(pointsOf('OP1001')).toEqual({ all: 12860, paying: 1200, paid: 3600 })
  expect((await records(4)).attach).toEqual(attach)
})
