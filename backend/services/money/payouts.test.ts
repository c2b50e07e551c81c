/*
 * Rejects one waiting payout, then sends it again in a batch with another, to see that the batch
 * fails as a whole.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { PageOfPayouts } from '@/common/api/ams'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const waiting = async (): Promise<PageOfPayouts> => get('/ams/trade/flow/sideline/list', { status: 1 })
const decision = { remark: '', checkImageUrl: '' }

it('decides all payouts of a batch or none, and each payout only once', async () => {
  const { totalCount } = await waiting()
  await post('/ams/trade/flow/sideline/check', { ...decision, payOrderNo: 'PO7001', status: 2 })
  expect(await get('/ams/balance/user/all')).toBe(14060)
  // PO7001 is already rejected, so PO7002 must stay waiting too. The count below may drop by just
  // one.
  expect(await codeOf('/ams/trade/flow/sideline/batch/check', { ...decision, payOrderNos: ['PO7002', 'PO7001'], status: 1 })).toBe('9999')
  expect((await waiting()).totalCount).toBe(totalCount - 1)
})
