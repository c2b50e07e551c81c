// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { fetchParttimeFees, proposeFee } from '@/common/api/settle'
import { waiting } from '@/runtime/testing/openPage'
import { noteFeeChange } from './feeChanges'
import { useDueFees } from './useDueFees'

vi.mock('@/common/api/settle', () => ({ fetchParttimeFees: vi.fn(), proposeFee: vi.fn() }))

const answer = <Data>(data: Data) => ({ code: '0000', msg: '', data })

test('what is being paid is not proposed once more', async () => {
  let settleAmount = 0
  vi.mocked(fetchParttimeFees).mockImplementation(async () =>
    answer({ itemList: [{ userCode: 'OP1', name: '', shouldPay: 500, settleAmount }] }),
  )
  vi.mocked(proposeFee).mockImplementation(async ({ totalAmount, settledAmount }) =>
    answer({ amount: Number(totalAmount) - Number(settledAmount) }),
  )
  const propose = vi.fn()
  const { refresh } = useDueFees({ activityCode: 'VS1', userCode: 'OP1', known: {} }, propose)
  const payment = waiting<void>()
  void noteFeeChange(payment.promise)
  const refreshed = refresh()
  settleAmount = 300
  payment.answer()
  await refreshed
  expect(propose.mock.calls).toEqual([[{ time: '', amount: '200' }]])
})
