/*
 * Tests that the order page and the call that changes limits agree: an order on the list must
 * accept new limits.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { CalledOrder } from '@/common/api/callSettings'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import type { PageOfRows } from '@/common/utils/request'
import { codeOf, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

it('the call limits of every order on the list can be changed', async () => {
  const { data }: PageOfRows<CalledOrder> = await post('/order/good/page', {
    search: '',
    typeList: [goodsTypes.vote, goodsTypes.survey],
    pageSize: -1,
  })
  const limits = { dayCalledCount: 2, dayVoterCount: 2, projectCalledCount: 5, projectVoterCount: 5 }
  const answers = await Promise.all(
    data.map(({ code }) => codeOf('/order/content/config/voice/call/modify', { goodsCode: code, ...limits })),
  )
  // Two answers are expected, not just successes, so an empty list can't pass the test.
  expect(answers).toEqual(['0000', '0000'])
})
