import type { FinanceDoc } from '@/common/api/finance'
import { monthFolder } from '@/common/upload/oss/oss'
import { type Amount, amountOf, amountText } from '@/common/utils/amounts'
import { statusColours, type StatusTable } from '@/features/money/statusLook'

/** Formats an amount as on a bank statement. Texts that aren't a number become 0. */
export const formatAmount = (amount: Amount) => amountText(amount, { grouped: true, noNumber: '0.00' })

/** Returns red for an increase, green for a decrease. */
export function signColour(amount: Amount): string | undefined {
  const value = amountOf(amount) ?? 0
  return value > 0 ? '#d54941' : value < 0 ? '#2ba471' : undefined
}

/** States of an application on its detail page. */
export const detailStatuses: StatusTable = {
  1: { text: '未提交' },
  2: { text: '待审核', dot: statusColours.waiting },
  4: { text: '已通过', dot: statusColours.passed },
  5: { text: '已驳回', dot: statusColours.refused },
  6: { text: '已撤回' },
}
export const cardStatuses: StatusTable = { ...detailStatuses, 2: { text: '待审批', dot: statusColours.waiting } }

const changeTypes: StatusTable = {
  1: { text: '调整', dot: '#165dff' },
  2: { text: '新增', dot: statusColours.passed },
  3: { text: '删除' },
}
/** Type of a line that was removed from the budget. */
export const removedType = 3

/** Returns the number of a change's type. The server sends this number, or the type as a text such as "新增". */
export const changeTypeOf = (changeType: number | string): number =>
  Number(Object.keys(changeTypes).find((type) => changeTypes[Number(type)]!.text === changeType) ?? changeType)

export { changeTypes }

export const labelOf = ({ name, originName }: FinanceDoc) => name || originName || '附件'

export const buildAttachmentPath = (module: 'financialBudget' | 'financialSpending', communityId: number | '' | undefined, code: string) =>
  monthFolder(`${communityId || 0}/A001/${module}/${code || 0}/files`)
