/*
 * Follows one application from acceptance to cancellation and checks its effect in two other
 * services, the work list and the settlement. The helpers read both anew each time, before and
 * after each step.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ServiceWorkItem } from '@/common/api/order'
import type { ParttimeFeeItem } from '@/common/api/settle'
import type { PageOfRows } from '@/common/utils/request'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login('13800000002'))
beforeEach(reset)

const works = async () => {
  const { data }: PageOfRows<ServiceWorkItem> = await get('/order/service/work/list', { valid: 'true', pageSize: -1 })
  return data.some(({ goodsCode }) => goodsCode === 'G10003')
}
/**
 * Gives undefined while the person is not in the settlement list, which is the state expected
 * before acceptance.
 */
const due = async () => {
  const { itemList }: { itemList: ParttimeFeeItem[] } = await get('/settle/server/amount/overview', { activityCode: 'P10003', channel: 1 })
  return itemList.find(({ name }) => name === '周启航')?.shouldPay
}

it('an accepted order is paid work until it is cancelled', async () => {
  expect([await works(), await due()]).toEqual([false, undefined])
  const acceptance = { applyCode: 'A1002002', status: 3, feedback: '' }
  await post('/order/service/order/confirm', acceptance)
  // The same decision sent again has to fail, because the first one has already moved the
  // application out of the status that can be decided.
  expect(await codeOf('/order/service/order/confirm', acceptance)).toBe('9999')
  expect([await works(), await due()]).toEqual([true, 180])
  await post('/order/user/order/cancel', { orderCode: 'O1002002', cancelMsg: '' })
  expect(await works()).toBe(false)
})
