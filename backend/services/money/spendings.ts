/*
 * Lists spendings for approval, shows one with its history and records the decision on it. Each
 * spending has two states, one for the application and one for a return, and its type says which
 * of them a decision is about. Totals are worked out from the lines for each answer, so a decision
 * only has to change the record. Decisions change the shared records in place, and later calls
 * read them from there.
 */
import type { PublicTransaction, SpendingApply, SpendingAudit, SpendingAuditQuery, SpendingHandleRecord } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import type { PageOfRows } from '@/common/utils/request'
import { auditStates } from '../../records/money/budgetChanges'
import { accountOf, audited, endReturn, linesOf, type Spending, spendings } from '../../records/money/spendings'
import { transactions } from '../../records/money/transactions'
import { fail, pageOf, service, type Call } from '../../service'
import { now } from '../../time'

const spendingByCode = (code: unknown) => spendings.find((spending) => spending.code === code) ?? fail('支出申请不存在')

/** Returns the state of a spending. Its type tells which of the two states counts. */
const stateOf = ({ applyType, spendingApplyStatus, spendingReturnStatus }: Spending) =>
  applyType === 2 ? spendingReturnStatus : spendingApplyStatus

/**
 * Leaves the raw lines and steps out of the answer and gives the computed lines in their place.
 * The five totals are sums over those same lines, so the two can't disagree.
 */
function told(record: Spending): SpendingApply {
  const { lines: _lines, steps: _steps, ...spending } = record
  const details = linesOf(record)
  const sum = (field: 'applyAmount' | 'regAmount' | 'returnedAmount' | 'noRegAmount' | 'returnAmount') =>
    sumOfAmounts(details.map((line) => line[field]))
  return {
    ...spending,
    accountName: accountOf(record),
    relatedBudgetDetails: details,
    applyTotalAmount: sum('applyAmount'),
    regTotalAmount: sum('regAmount'),
    returnedTotalAmount: sum('returnedAmount'),
    noRegTotalAmount: sum('noRegAmount'),
    returnTotalAmount: sum('returnAmount'),
  }
}

export default service({
  'POST /ams/finance/spending/approve/page': ({ body }: Call<SpendingAuditQuery>): PageOfRows<SpendingApply> => {
    const { communityId, applyYear, searchType, search = '' } = body
    // Community and year must be equal in type as well as value. Search type 1 keeps the waiting
    // spendings, any other the rest. The search text may occur in the reason or the name.
    const found = spendings.filter(
      (spending) =>
        spending.communityId === communityId &&
        spending.applyYear === applyYear &&
        (stateOf(spending) === auditStates.waiting) === (searchType === 1) &&
        `${spending.applyReason} ${spending.applyName}`.includes(search.trim()),
    )
    return pageOf(found.map(told), body)
  },

  'GET /ams/finance/spending/approve/query': ({ query }): SpendingApply => told(spendingByCode(query.code)),
  'GET /ams/finance/spending/handle/list': ({ query }): SpendingHandleRecord[] => spendingByCode(query.code).steps,

  'POST /ams/finance/spending/approve': ({ body, user }: Call<SpendingAudit>) => {
    const spending = spendingByCode(body.code)
    const { handleType, auditStatus } = body
    // The sent type must be that of the record, so a decision meant for an application can't
    // settle a return. The waiting state makes a second decision fail, and both checks come before
    // any change.
    if (handleType !== spending.applyType || stateOf(spending) !== auditStates.waiting) fail('该申请已审核，请刷新后查看')
    if (handleType === 2) {
      spending.spendingReturnStatus = auditStatus
      // The amount under return is settled along with the state: a passed return counts as
      // returned, a rejected one becomes unregistered again.
      endReturn(spending, auditStatus === auditStates.passed)
    } else {
      spending.spendingApplyStatus = auditStatus
    }
    // Added at the front, so the newest step comes first in the history.
    spending.steps.unshift(audited(handleType, auditStatus, user.name, now(), body.auditRemark, body.auditDocsDTO))
  },

  'GET /ams/public/transaction/detail': ({ query }): PublicTransaction =>
    transactions.find(({ code }) => code === query.code) ?? fail('交易记录不存在'),
})
