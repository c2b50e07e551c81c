// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { getSpendingApproval, type SpendingApply } from '@/common/api/finance'
import { amountAsked, changedSince, isDecidedAs, spendingAudit } from './auditKinds'

vi.mock('@/common/api/finance', () => ({
  getSpendingApproval: vi.fn(),
  // The only record is an approval of the spending itself (handleType 1). `look` matches it for
  // applyType 1 and filters it out for a return, whose type is 2.
  listSpendingHandleRecords: async () => ({ data: [{ handleType: 1, handleStatus: 4, handleRemark: '' }] }),
}))

/** A spending of 8000, of which 500 are to be returned. */
const back: Partial<SpendingApply> = {
  applyType: 2,
  spendingApplyStatus: 4,
  applyTotalAmount: '8,000.00',
  spendingReturnStatus: 2,
  returnTotalAmount: '500.00',
}

// Each row overrides fields of `back`, whose return waits with status 2. '500.00' and 500 are
// equal once parsed. In the fourth row the spending's status 2 keeps `waits` true, so the return's
// closed status 4 gives no message; in the last row neither state is 2.
test.each<[string, Partial<SpendingApply>, string | undefined]>([
  ['that has not changed', { returnTotalAmount: 500 }, undefined],
  ['of another amount', { returnTotalAmount: 600 }, '申请金额已变更，请重新审核'],
  ['of a spending that was corrected', { applyTotalAmount: 9000 }, undefined],
  ['whose spending still waits', { spendingApplyStatus: 2, spendingReturnStatus: 4 }, undefined],
  ['that a colleague has decided', { spendingReturnStatus: 5 }, '该申请已处理'],
])('the message before the decision about a return %s', async (_case, since, news) => {
  const data = { ...back, ...since } as SpendingApply
  vi.mocked(getSpendingApproval).mockResolvedValue({ code: '0000', msg: '', data })
  expect(changedSince(await spendingAudit.look('ZC1002'), amountAsked(back))).toBe(news)
})

test('an approval is found after a lost response, although the return of the same spending still waits', async () => {
  const data = { ...back, applyType: 1 } as SpendingApply
  vi.mocked(getSpendingApproval).mockResolvedValue({ code: '0000', msg: '', data })
  // `waits` is still true here because of the return, but isDecidedAs ignores it and compares only
  // status 4 and the remark.
  expect(isDecidedAs(await spendingAudit.look('ZC1002'), { decision: 4, remark: '' })).toBe(true)
})
