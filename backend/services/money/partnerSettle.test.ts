/*
 * Checks that amounts shown in several places agree, by asking the handlers at each level and
 * comparing the answers. The first test goes from months to projects to single events, the second
 * confirms an open order and tries to do so again. Amounts are compared with each other, not with
 * fixed numbers, so the records can change as long as the sums hold.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type {
  PartnerMonth,
  PartnerOutAmountDetail,
  PartnerProjectDetail,
  SettleOrderPartnerDetail,
  SettleOrderYear,
} from '@/common/api/partnerSettle'
import { amountText, sumOfAmounts } from '@/common/utils/amounts'
import { partnerProjects } from '../../records/money/partnerProjects'
import { codeOf, get, login, post, reset } from '../../testing/calls'
import { date } from '../../time'

beforeAll(() => login())
beforeEach(reset)

/**
 * The second test needs an unconfirmed order in this year.
 */
const year = date(0).slice(0, 4)
const orders = (): Promise<SettleOrderYear> => get('/settle/project/settle/user/order/list', { search: '', year })

it('a month, a project and an event show the same amounts', async () => {
  // The set visits each month once, however many projects it has.
  for (const month of new Set(partnerProjects.map((project) => project.month))) {
    const { list, totalSettleAmount }: PartnerMonth = await post('/settle/partner/month/project/list', { search: '', month })
    // Projects without amounts pass `undefined` into the sum, just as the handler does.
    expect(totalSettleAmount).toBe(sumOfAmounts(list!.map(({ partnerAmount }) => partnerAmount?.settleAmount)))
    for (const { code, partnerAmount } of list!) {
      const { partnerAmount: detail }: PartnerProjectDetail = await get('/settle/partner/project/detail', { projectCode: code })
      expect(detail).toEqual(partnerAmount)
      // A project can lack amounts. That both answers agree on this is checked above, and there is
      // nothing further to break down.
      if (!detail) continue
      // What comes in is the start amount less the costs: 1000 and 300 give 700.
      expect(detail.inAmount).toBe(sumOfAmounts([detail.startAmount, -Number(detail.outAmount)]))
      for (const { projectItemCode, outAmount } of detail.itemNodes!) {
        // Events are asked for one at a time, because the handler reads only the first code of the
        // list.
        const costs: PartnerOutAmountDetail = await post('/settle/project/partner/out/amount/detail', {
          projectCode: code,
          projectItemNodes: [projectItemCode],
        })
        expect(costs.totalOutAmount).toBe(outAmount)
        // The two kinds of costs must cover the whole, with nothing left over.
        expect(sumOfAmounts([costs.partnerTotalServiceResourceOutAmount, costs.partnerTempOutAmount])).toBe(outAmount)
        for (const { amount } of costs.tempOutAmounts!.flatMap(({ details }) => details!)) {
          // Costs without a percentage have no parent share to check. For the others, 8 percent of
          // 2500 must give 200; comparing the amounts as text hides tiny floating-point
          // differences.
          if (amount.nodePercent)
            expect(amountText(amount.resultNodeAmount)).toBe(amountText((Number(amount.parentNodeAmount) * amount.nodePercent) / 100))
        }
      }
    }
  }
})

it('an order is due as its detail says, and can be confirmed once', async () => {
  const open = (await orders()).list!.find(({ confirmStatus }) => !confirmStatus)!
  const detail: SettleOrderPartnerDetail = await get('/settle/project/settle/order/partner/detail', {
    orderPartnerCode: open.code,
    allData: 'false',
  })
  expect(detail.lastAmount).toBe(open.dueAmount)
  // What is due is the project total less the deductions.
  expect(detail.lastAmount).toBe(sumOfAmounts([detail.totalProjectAmount, -Number(detail.totalBadAmount)]))

  // A function, because the same request is sent twice. '0000' is the code of a successful call.
  const confirm = () => codeOf('/settle/project/settle/order/detail/confirm', { orderPartnerCode: open.code, confirmType: 2, remark: '' })
  expect(await confirm()).toBe('0000')
  // The list is fetched again to see that the confirmation was stored.
  expect((await orders()).list!.find(({ code }) => code === open.code)).toMatchObject({ confirmStatus: 1, confirmUserName: '沈嘉宁' })
  expect(await confirm()).not.toBe('0000')
})
