/*
 * Lists the expenses of an activity, takes new ones and withdraws them. A new expense goes to the
 * front of the shared array in the waiting state, the only one it can be withdrawn from;
 * withdrawing keeps the row and changes its state. The list sends copies, so its different status
 * for passed rows never reaches the stored ones.
 */
import type { ExpandAmountApply, NewExpandApply } from '@/common/api/settle'
import { amountOf } from '@/common/utils/amounts'
import type { PageOfRows } from '@/common/utils/request'
import { claimedFor } from '../../records/money/claimedProjects'
import { expenses, expenseStates, expenseStateTexts } from '../../records/money/expenses'
import { feeTypes } from '../../records/money/feeTypes'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

/**
 * Raised before use, so the first new code is EX2001.
 */
let lastExpense = 2000

export default service({
  // In the list for managers of the order, 2 means passed.
  'GET /settle/server/expand/amount/page': ({ query }): PageOfRows<ExpandAmountApply> =>
    pageOf(
      expenses
        .filter(({ activityCode }) => activityCode === query.activityCode)
        .map((row) => ({
          ...row,
          checkStatus: row.checkStatus === expenseStates.passed ? 2 : row.checkStatus,
          checkStatusText: expenseStateTexts[row.checkStatus],
        })),
      query,
      20,
    ),

  'POST /settle/server/expand/amount/apply': ({ body, user }: Call<NewExpandApply>) => {
    // The title is taken from this entry, so a type that isn't in the list is refused.
    const type = feeTypes['expand.type'].find(({ value }) => value === body.amountType) ?? fail('费用类型不存在')
    // The negated comparison also refuses `undefined` and `NaN`, for which `>= 0` is false. An
    // amount of 0 is accepted, -1 isn't.
    if (!(amountOf(body.amount)! >= 0)) fail('费用金额有误')
    if (body.reimburseCategory !== undefined) claimedFor(body)
    // The fields after the spread win over the body, so the code, the state and the applicant
    // can't be set by the request.
    expenses.unshift({
      ...body,
      amountTitle: type.text,
      code: `EX${++lastExpense}`,
      checkStatus: expenseStates.waiting,
      applyOpCode: user.opCode,
      applyOpName: user.name,
      applyDate: now(),
    })
  },

  'POST /settle/server/expand/amount/cancel': ({ body }: Call<{ activityCode: string; code: string; remark: string }>) => {
    const expense = expenses.find(({ code }) => code === body.code) ?? fail('申报记录不存在')
    if (expense.checkStatus !== expenseStates.waiting) fail('该申报已处理，无法撤回')
    Object.assign(expense, { checkStatus: expenseStates.withdrawn, cancelRemark: body.remark })
  },
})
