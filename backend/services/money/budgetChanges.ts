/*
 * Lists requests to change a community's budget, shows their changed lines and records the
 * decision on them. `told` builds the answer for both the list and the detail, so they agree.
 * Until the decision the total before the change is worked out on each read; the decision stores
 * it in `totalBefore`, which is used from then on.
 */
import type { BudgetAdjustmentApply, BudgetApproval, BudgetAuditQuery, BudgetChangedItem } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import type { PageOfRows } from '@/common/utils/request'
import { auditStates, type BudgetChange, budgetChanges, changeOf, totalOf } from '../../records/money/budgetChanges'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

const changeByCode = (code: unknown) => budgetChanges.find((change) => change.code === code) ?? fail('预算调整申请不存在')

const methods: Record<number, string> = { 1: '业委会表决', 2: '业主大会投票' }

function told(change: BudgetChange): BudgetAdjustmentApply {
  const { code, applyReason, createUserName, createDate, status, method, decided } = change
  // A total stored at the decision wins, even if it is 0; without one it is worked out now. With
  // 10000 before and a change of -500, the amount after is 9500.
  const budgetAmountBefore = change.totalBefore ?? totalOf(change)
  const budgetAmountChange = changeOf(change)
  return {
    code,
    applyReason,
    createUserName,
    createDate,
    approvalStatus: status,
    approvalMethod: method,
    approvalMethodName: methods[method],
    budgetAmountBefore,
    budgetAmountChange,
    budgetAmountAfter: sumOfAmounts([budgetAmountBefore, budgetAmountChange]),
    doneUserName: decided?.by,
    approvalTime: decided?.at,
    approvalRemark: decided?.remark,
    attachments: decided?.docs,
  }
}

export default service({
  'POST /ams/budget/adjustment/apply/list': ({ body }: Call<BudgetAuditQuery>): PageOfRows<BudgetAdjustmentApply> => {
    // `audits` lists the wanted states, so an empty list finds nothing.
    const { communityId, applyYear, audits, search = '' } = body
    const found = budgetChanges.filter(
      (change) =>
        change.communityId === communityId &&
        change.applyYear === applyYear &&
        audits.includes(change.status) &&
        `${change.applyReason} ${change.createUserName}`.includes(search.trim()),
    )
    return pageOf(found.map(told), body)
  },

  'GET /ams/budget/adjustment/apply/detail': ({ query }): BudgetAdjustmentApply => told(changeByCode(query.code)),

  'GET /ams/budget/adjustment/changed/items': ({ query }): BudgetChangedItem[] =>
    changeByCode(query.code).lines.map(({ name, path, before, after, typeIsText }) => {
      // No amount before means a new line (2), no amount after a removed one (3), and both an
      // adjusted one (1). A numeric 0 counts as no amount, so 0 before and 500 after gives 2. The
      // text form is read at `changeType - 1`, so 2 becomes '新增'.
      const changeType = !before ? 2 : !after ? 3 : 1
      return {
        budgetName: name,
        changeType: typeIsText ? ['调整', '新增', '删除'][changeType - 1] : changeType,
        currentAmount: after,
        amount: before,
        parentPath: path,
      }
    }),

  'POST /ams/budget/adjustment/apply/approval': ({ body, user }: Call<BudgetApproval>) => {
    const change = changeByCode(body.code)
    // Both checks come before the first change, so a refused call leaves the request as it was.
    if (change.status !== auditStates.waiting) fail('该申请已审核，请刷新后查看')
    if (!methods[body.approvalMethod]) fail('请选择表决方式')
    // Taken while the request still has its waiting status; `told` shows this stored total
    // afterwards.
    change.totalBefore = totalOf(change)
    Object.assign(change, { status: body.approvalStatus, method: body.approvalMethod })
    // Until this is set, `told` leaves the decider, time, remark and attachments undefined.
    change.decided = { by: user.name, at: now(), remark: body.approvalRemark, docs: body.attachments }
  },
})
