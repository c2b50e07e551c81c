/*
 * Checks that the amounts of spendings and budgets agree with each other at each level, through
 * the same calls the pages use. Helpers fetch the records and compare totals with lines and lines
 * with handling steps. The tests run these comparisons before and after a decision, so a decision
 * that moves an amount to the wrong place shows up as a broken sum. The data is reset before each
 * test, so decisions don't carry over.
 */
import { beforeAll, beforeEach, expect, it, test } from 'vitest'
import type { BudgetAdjustmentApply, BudgetChangedItem, SpendingApply, SpendingHandleRecord } from '@/common/api/finance'
import { type Amount, sumOfAmounts } from '@/common/utils/amounts'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const year = new Date().getFullYear()
/**
 * Amounts may come as strings, so they are converted before the sign changes.
 */
const minus = (amount: Amount) => -Number(amount)

async function allSpendings(): Promise<SpendingApply[]> {
  // Two search types, two years and two communities make eight questions. Search type 1 gives the
  // waiting spendings and 2 the others, so both are needed to get all of them.
  const questions = [1, 2].flatMap((searchType) =>
    [year, year - 1].flatMap((applyYear) => [0, 3001].map((communityId) => ({ searchType, applyYear, communityId }))),
  )
  const pages = await Promise.all(
    questions.map((question) => post('/ams/finance/spending/approve/page', { ...question, pageNo: 1, pageSize: 100 })),
  )
  return pages.flatMap(({ data }) => data)
}

async function expectSumsToAddUp() {
  const spendings = await allSpendings()
  // Without this, an empty answer would let the loop pass with nothing checked.
  expect(spendings).not.toEqual([])
  for (const spending of spendings) {
    const lines = spending.relatedBudgetDetails!
    for (const { applyAmount, regAmount, returnedAmount, noRegAmount, returnAmount } of lines) {
      // Each applied amount splits into four parts: registered, returned, not registered and on
      // its way back. Moving money between the parts must leave their sum alone.
      expect(sumOfAmounts([regAmount, returnedAmount, noRegAmount, returnAmount])).toBe(applyAmount)
      expect(noRegAmount).toBeGreaterThanOrEqual(0)
    }
    const { applyTotalAmount, regTotalAmount, returnedTotalAmount, noRegTotalAmount, returnTotalAmount } = spending
    expect(sumOfAmounts([regTotalAmount, returnedTotalAmount, noRegTotalAmount, returnTotalAmount])).toBe(applyTotalAmount)
    expect(sumOfAmounts(lines.map(({ applyAmount }) => applyAmount))).toBe(applyTotalAmount)
    const steps: SpendingHandleRecord[] = await get('/ams/finance/spending/handle/list', { code: spending.code })
    const registrations = steps.flatMap(({ transactionBudgetDetails }) => transactionBudgetDetails ?? [])
    // The registered total must also follow from the history: each handling step may carry
    // registrations, and steps without any count as none.
    expect(sumOfAmounts(registrations.map(({ currentRegTotal }) => currentRegTotal))).toBe(regTotalAmount)
    for (const { currentRegTotal, budgets } of registrations)
      expect(sumOfAmounts(budgets!.map(({ regAmount }) => regAmount))).toBe(currentRegTotal)
  }
}

// Both rows start from a return of 6800 with 1500 returned before. Passing it gives 1500 + 6800 =
// 8300 returned and nothing back; rejecting it leaves 1500 and puts 6800 back into the
// unregistered amount.
test.each([
  ['passed', 4, 8300, 0],
  ['rejected', 5, 1500, 6800],
])('all amounts add up, also once a return was %s', async (_word, auditStatus, returnedAfter, backAgain) => {
  await expectSumsToAddUp()
  const before: SpendingApply = await get('/ams/finance/spending/approve/query', { code: 'ZC1002' })
  const decision = { code: 'ZC1002', auditStatus, auditRemark: '', handleType: 2 }
  expect(await codeOf('/ams/finance/spending/approve', decision)).toBe('0000')
  // The same decision again must fail, as the return is no longer waiting.
  expect(await codeOf('/ams/finance/spending/approve', decision)).toBe('9999')
  const after: SpendingApply = await get('/ams/finance/spending/approve/query', { code: 'ZC1002' })
  expect(after).toMatchObject({ returnTotalAmount: 0, returnedTotalAmount: returnedAfter, spendingReturnStatus: auditStatus })
  expect(after.noRegTotalAmount).toBe(sumOfAmounts([before.noRegTotalAmount, backAgain]))
  await expectSumsToAddUp()
})

it('a budget adds up: each change leads from the present total to the total after it, and its lines make up the change', async () => {
  const question = { communityId: 3001, applyYear: year, audits: [2, 4, 5, 6], targetType: 1, pageNo: 1, pageSize: 100 }
  const expectToAddUp = async () => {
    const { data }: { data: BudgetAdjustmentApply[] } = await post('/ams/budget/adjustment/apply/list', question)
    for (const { code, budgetAmountBefore, budgetAmountChange, budgetAmountAfter } of data) {
      expect(sumOfAmounts([budgetAmountBefore, budgetAmountChange])).toBe(budgetAmountAfter)
      const items: BudgetChangedItem[] = await get('/ams/budget/adjustment/changed/items', { code })
      // Each line adds currentAmount minus amount, so flatMap yields two numbers for each line and
      // their sum is the change.
      expect(sumOfAmounts(items.flatMap(({ currentAmount, amount }) => [currentAmount, minus(amount)]))).toBe(budgetAmountChange)
    }
    return data
  }
  // The test needs at least two changes of the same budget, in the order in which the list returns
  // them.
  const [first, second] = await expectToAddUp()
  await post('/ams/budget/adjustment/apply/approval', {
    code: first!.code,
    approvalStatus: 4,
    approvalMethod: 1,
    approvalRemark: '',
    attachments: [],
  })
  const [, next] = await expectToAddUp()
  // Once the first change is approved, the second must start from the total the first one led to.
  // Its code is compared too, to be sure that the same change is still in second place.
  expect(next).toMatchObject({ code: second!.code, budgetAmountBefore: first!.budgetAmountAfter })
})
