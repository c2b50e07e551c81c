/*
 * Follows a volunteer's application for service channels through the calls: apply, check, take
 * back. After each step it reads the channel statuses of the same order, so the steps depend on
 * each other and must stay in this sequence.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ServiceOrder } from '@/common/api/orderChannels'
import type { PageOfRows } from '@/common/utils/request'
import type { ServiceWorkUser, VolunteerApply } from '@/common/api/volunteers'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login('13800000002'))
beforeEach(reset)

const goodsCode = 'GO2001'
/**
 * Reads the statuses in channel order, so position 0 belongs to channel 1 and position 4 to
 * channel 5.
 */
const statuses = async () => {
  const { channels }: ServiceOrder = await get('/order/good/service/channel/detail', { goodsCode, market: 'false', master: 'false' })
  return channels!.map(({ serviceStatus }) => serviceStatus)
}
const apply = (...serviceChannels: number[]) => ({ goodsCode, serviceChannels })

it('a channel goes from the application to the work, and is open again after it was taken back', async () => {
  expect(await statuses()).toEqual([1, 1, 1, 1, 6])
  await post('/order/service/order/apply', apply(1, 3))
  expect(await statuses()).toEqual([2, 1, 2, 1, 6])
  // Channel 3 is already applied for, which rejects the whole call, including the free channel 2.
  // Channel 5 stands at status 6 from the start and can't be applied for either.
  expect(await codeOf('/order/service/order/apply', apply(2, 3))).toBe('9999')
  expect(await codeOf('/order/service/order/apply', apply(5))).toBe('9999')

  const {
    data: [{ code: applyCode, channels }],
  }: PageOfRows<VolunteerApply> = await get('/order/service/apply/user/list', { goodsCode, applyStatus: 1, search: '周启航' })
  expect(channels!.map(({ value }) => value)).toEqual([1, 3])
  // Grants only channel 1 of the two applied for. Channel 3 counts as refused and returns to
  // status 1 below.
  const check = { applyCode, serviceChannels: [1], checkStatus: 3, feedback: '' }
  await post('/order/service/order/check', check)
  // The same check fails the second time, because the application is no longer waiting.
  expect(await codeOf('/order/service/order/check', check)).toBe('9999')
  expect(await statuses()).toEqual([5, 1, 1, 1, 6])

  await post('/order/service/channel/change', { goodsCode, userCode: 'OP1002', serviceChannels: [] })
  expect(await statuses()).toEqual([1, 1, 1, 1, 6])
  const {
    data: [person],
  }: PageOfRows<ServiceWorkUser> = await get('/order/service/work/user/list', { goodsCode, serviceChannel: 0, search: '周启航' })
  // The person stays in the work list after losing the last channel, which is now shown as not
  // valid.
  expect(person.channels).toEqual([{ value: 1, label: '线下服务', valid: false }])
})
