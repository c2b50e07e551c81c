/*
 * Serves the expense claims of the calling user, and the categories, projects and project items
 * that a claim can be made for. `ownClaims` picks the claims out of the shared expenses and
 * `claimOf` completes them with names and texts. The paged list filters by status before
 * `claimOf`, which can turn the status into text that wouldn't match, and searches after it,
 * because the category name doesn't exist earlier.
 */
import type { ClaimsQuery, ProjectItemNode, ReimburseCategory, ReimburseProject, ReimburseProjectsQuery } from '@/common/api/reimbursement'
import type { ExpandAmountApply } from '@/common/api/settle'
import { matchesSearch } from '@/common/utils/matchesSearch'
import type { PageOfRows } from '@/common/utils/request'
import { claimCategories, claimedFor, claimedProjects, projectNodes } from '../../records/money/claimedProjects'
import { expenses, expenseStateTexts, type Expense } from '../../records/money/expenses'
import { cut, fail, pageOf, service, type Call } from '../../service'

/**
 * What makes an expense a claim is that it has a category. The comparison with `undefined` lets a
 * category of 0 count as well.
 */
const ownClaims = ({ user }: Pick<Call, 'user'>) =>
  expenses.filter(({ applyOpCode, reimburseCategory }) => applyOpCode === user.opCode && reimburseCategory !== undefined)

/**
 * The order of the spreads matters: what `claimedFor` returns replaces fields of the expense, and
 * the fields below replace both. `voucherFiles` is taken out because it goes out as
 * `voucherFileList`, with the part after the last dot as `ext`: 'bill.v2.pdf' gives 'pdf', and a
 * name without a dot gives the whole name.
 */
function claimOf({ voucherFiles, ...expense }: Expense): ExpandAmountApply {
  // These stay in `expense` too, so the answer holds `applyDate` and `desc` next to their copies
  // `createDate` and `amountDesc`.
  const { reimburseCategory, checkStatus, applyDate, desc } = expense
  return {
    ...expense,
    ...claimedFor(expense),
    reimburseCategoryName: claimCategories.find(({ value }) => value === reimburseCategory)?.label,
    voucherFileList: voucherFiles?.map((file) => ({ ...file, ext: file.name.split('.').pop() })),
    // Claims for surveys come from a service that sends the status as text.
    checkStatus: reimburseCategory === 1001 ? String(checkStatus) : checkStatus,
    checkStatusText: expenseStateTexts[checkStatus],
    createDate: applyDate,
    amountDesc: desc,
  }
}

export default service({
  'GET /settle/server/expand/reimburse/category/query': (): ReimburseCategory[] => claimCategories,

  'POST /settle/server/expand/reimburse/project/query': ({ body }: Call<ReimburseProjectsQuery>): ReimburseProject[] =>
    cut(
      claimedProjects(body.category).filter(({ projectName }) => matchesSearch(body.search, projectName)),
      body.pageNo,
      body.pageSize,
    ).page,

  'GET /settle/server/expand/project/item/list': ({ query }): ProjectItemNode[] =>
    projectNodes.filter(({ projectCode }) => projectCode === query.projectCode),

  'POST /settle/server/expand/amount/apply/page': ({ body, user }: Call<ClaimsQuery>): PageOfRows<ExpandAmountApply> =>
    pageOf(
      ownClaims({ user })
        .filter(({ checkStatus }) => body.checkStatus.includes(checkStatus))
        .map(claimOf)
        .filter(({ activityName, communityName, projectName, projectItemName, amountTitle, reimburseCategoryName }) =>
          matchesSearch(body.search, activityName, communityName, projectName, projectItemName, amountTitle, reimburseCategoryName),
        ),
      body,
    ),

  'GET /settle/server/expand/amount/apply/query': ({ query, user }): ExpandAmountApply =>
    claimOf(ownClaims({ user }).find(({ code }) => code === query.applyCode) ?? fail('申请记录不存在')),
})
