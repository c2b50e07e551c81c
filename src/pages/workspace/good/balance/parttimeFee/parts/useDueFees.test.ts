// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { type FeePayment, fetchParttimeFees, payFee, proposeFee } from '@/common/api/settle'
import { accountHasChanged, type RequestFailure } from '@/common/utils/requestFailures'
import { clearStorage, setStorage } from '@/runtime'
import { waiting } from '@/runtime/testing/openPage'
import { noteFeeChange } from './feeChanges'
import { useDueFees } from './useDueFees'

vi.mock('@/common/api/settle', () => ({ fetchParttimeFees: vi.fn(), payFee: vi.fn(), proposeFee: vi.fn() }))

const answer = <Data>(data: Data) => ({ code: '0000', msg: '', data })

test('points that are being paid are not proposed again', async () => {
  let settleAmount = 0
  // Reads `settleAmount` at each call, so the proposal reveals whether the fees were loaded before
  // or after the payment ended.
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
  // Must start while the payment is running, and can't be awaited yet: it waits for the payment,
  // which is answered only below.
  const refreshed = refresh()
  settleAmount = 300
  payment.answer()
  await refreshed
  // 500 due less 300 settled gives 200; fees loaded too early would give 500. The time is empty
  // because the reply has no workload.
  expect(propose.mock.calls).toEqual([[{ time: '', amount: '200' }]])
})

test.each<[string, RequestFailure, boolean]>([
  ['got no response', { __isNetworkError: true }, true],
  ['got a response after the login had ended', accountHasChanged, true],
  ['was refused', { code: '9999', msg: '结算周期已关闭' }, false],
])('after a new login only the same user can be told of a payment that %s', async (_case, failure, isTold) => {
  const logIn = (opId: number) => {
    clearStorage()
    setStorage('userInfo', { opId })
  }
  const openForm = () => useDueFees({ activityCode: 'VS1', known: {} }, vi.fn())
  // The server may send codes as numbers, but page addresses hold codes as texts.
  const fee = { activityCode: 'VS1', channel: 1, userCodes: [91 as unknown, 'OP2'], amount: '300' } as FeePayment
  const toOne = { ...fee, userCodes: ['91'], amount: '50' }
  const toOther = { ...fee, userCodes: ['OP2'] }
  // Pending payments outlast clearStorage, so those of the previous row are removed here.
  localStorage.clear()
  logIn(1)
  // The login ends while the payment is under way. A refused payment can still be removed from the
  // pending ones, because noteDoubt keeps the storage key that it built before the request.
  vi.mocked(payFee).mockImplementation(async () => {
    clearStorage()
    throw failure
  })
  await expect(openForm().pay(fee)).rejects.toBe(failure)
  logIn(2)
  expect(openForm().paidBefore(toOne)).toBeUndefined()
  logIn(1)
  const { paidBefore, paid } = openForm()
  expect(paidBefore(toOne)).toEqual(isTold ? fee : undefined)
  paid(toOne)
  // Paying 91 takes that person out of the pending payment, although the code is stored there as a
  // number. OP2 stays, so the rest of the payment is still named for OP2.
  expect([paidBefore(toOne), paidBefore(toOther)]).toEqual([undefined, isTold ? { ...fee, userCodes: ['OP2'] } : undefined])
})
