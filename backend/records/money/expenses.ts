import type { ExpandAmountApply } from '@/common/api/settle'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'

/** Where a declaration of costs stands. */
export const expenseStates = { waiting: 1, passed: 3, refused: 4, withdrawn: 5 } as const
export type ExpenseState = (typeof expenseStates)[keyof typeof expenseStates]
export const expenseStateTexts: Record<ExpenseState, string> = { 1: '待审核', 3: '审核通过', 4: '审核驳回', 5: '已撤回' }

/** Costs in yuan that somebody has declared with vouchers. */
export interface Expense extends Omit<ExpandAmountApply, 'checkStatus' | 'checkStatusText'> {
  applyOpCode: string
  checkStatus: ExpenseState
  /** Why it was withdrawn. */
  cancelRemark?: string
}

const notice = demoFile('锦绣江南花园三期业主大会公告.pdf')
const photos = ['印刷费收据.jpg', '表决票打样.jpg', '横幅送货单.jpg'].map((name) => ({ name, url: demoFile(name) }))

function expense(number: number, days: number, given: Pick<Expense, 'amountType' | 'amountTitle' | 'amount' | 'desc' | 'checkStatus'> & Partial<Expense>): Expense {
  return {
    ...{ code: `EX${1001 + number}`, activityCode: 'VS1201', happenDate: date(days - 1), applyDate: day(days, `1${number % 9}:2${number % 6}`) },
    ...{ applyOpCode: 'OP1001', applyOpName: '沈嘉宁', voucherFiles: photos.slice(0, 1) },
    ...given,
  }
}

/** One in every state, then more than a page holds. The newest stands first. */
export const expenses = collection<Expense>(() => [
  expense(0, -1, { amountType: 3, amountTitle: '印刷制作费', amount: 1280.5, desc: '表决票 420 份、公告 54 份，含加急', checkStatus: 1, voucherFiles: [...photos, { name: '锦绣江南花园三期业主大会公告.pdf', url: notice }] }),
  expense(1, -2, { amountType: 1, amountTitle: '交通费', amount: 46, desc: '往返街道办事处递交备案材料', checkStatus: 3 }),
  expense(2, -4, { amountType: 4, amountTitle: '物料采购费', amount: 312.8, desc: '横幅 2 条、指引牌 6 块', remark: '发票抬头有误，请重新开具后再申报。', checkStatus: 4, voucherFiles: [{ name: '横幅与指引牌采购清单（含税价及送货安装说明）.pdf', url: notice }] }),
  expense(3, -5, { amountType: 2, amountTitle: '餐饮费', amount: 168, desc: '唱票当晚工作餐 7 份', checkStatus: 5, cancelRemark: '金额填写有误' }),
  ...Array.from({ length: 20 }, (_, index) => expense(4 + index, -6 - index, { amountType: 1, amountTitle: '交通费', amount: 12 + index, desc: '上门收票往返地铁', checkStatus: 3 })),
])
