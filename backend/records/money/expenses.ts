/*
 * Builds the demo expenses and names the states an expense can be in. The records go through one
 * builder, `expense`, which fills in defaults and lets the given fields override them; `claim`
 * wraps it for costs that are claimed back under a category and a project of their own. Dates are
 * offsets in days from the current day, so the list keeps its order as time passes. Amounts may be
 * numbers or text such as '186.50', so convert them before calculating.
 */
import type { ExpandAmountApply } from '@/common/api/settle'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'

/**
 * The numbers skip 2, so don't derive a state from its position in a list.
 */
export const expenseStates = { waiting: 1, passed: 3, refused: 4, withdrawn: 5 } as const
type ExpenseState = (typeof expenseStates)[keyof typeof expenseStates]
/**
 * The record type demands a text for each state: a state added above without a text here fails
 * type checking.
 */
export const expenseStateTexts: Record<ExpenseState, string> = { 1: '待审核', 3: '审核通过', 4: '审核驳回', 5: '已撤回' }

/** Costs in yuan that a user has declared with vouchers. */
export interface Expense extends Omit<ExpandAmountApply, 'checkStatus' | 'checkStatusText'> {
  applyOpCode: string
  checkStatus: ExpenseState
  /** Reason for which the user has withdrawn the expense. */
  cancelRemark?: string
}

/**
 * One PDF serves as the target of several vouchers that are listed under different names.
 */
const notice = demoFile('锦绣江南花园三期业主大会公告.pdf')
/**
 * The builder takes the first photo as the default voucher. `slice` copies the list but not its
 * entries, so expenses share the same file objects.
 */
const photos = ['印刷费收据.jpg', '表决票打样.jpg', '横幅送货单.jpg'].map((name) => ({ name, url: demoFile(name) }))

/**
 * `number` determines both the code and the time of application, so it has to be unique. Claims
 * add 500 to theirs: costs start at EX1001 and claims at EX1501, which leaves room for 500 costs.
 */
function expense(
  number: number,
  days: number,
  given: Pick<Expense, 'amountType' | 'amountTitle' | 'amount' | 'desc' | 'checkStatus'> & Partial<Expense>,
): Expense {
  // The cost arises one day before the application. The remainders keep the time valid, with hours
  // from 10 to 18: number 7 gives 17:21. `given` comes last so that it can replace any default,
  // such as the project or the vouchers.
  return {
    code: `EX${1001 + number}`,
    activityCode: 'VS1201',
    happenDate: date(days - 1),
    applyDate: day(days, `1${number % 9}:2${number % 6}`),
    applyOpCode: 'OP1001',
    applyOpName: '沈嘉宁',
    voucherFiles: photos.slice(0, 1),
    ...given,
  }
}

/** Returns costs that the first demo login claims back. */
const claim = (number: number, days: number, reimburseCategory: number, activityCode: string, given: Parameters<typeof expense>[2]) =>
  expense(500 + number, days, { reimburseCategory, activityCode, ...given })
/**
 * Fields of a decision, to be spread into a passed or refused claim. `days` must not lie before
 * the application: the claim of day -6 is checked on day -5.
 */
const checked = (days: number, checkRemark = '') => ({ checkUserName: '顾明远', checkDate: day(days, '16:40'), checkRemark })

/** Expenses: claims of the first login, then costs of VS1201. Both parts begin with the newest expense and contain every state. */
export const expenses = collection<Expense>(() => [
  claim(0, -1, 1000, 'VS1001', {
    amountType: 3,
    amountTitle: '印刷制作费',
    amount: 2460,
    desc: '表决票 1509 份，分两次印制；第二次为补印，附送货单。',
    checkStatus: 1,
    voucherFiles: [...photos, { name: '选票印制合同及补印说明（2025 年第一次业主大会）.pdf', url: notice }],
  }),
  claim(1, -2, 1003, 'JS1001-N3', { amountType: 1, amountTitle: '交通费', amount: '186.50', desc: '', checkStatus: 1 }),
  claim(2, -3, 1001, 'WJ2001', {
    amountType: 2,
    amountTitle: '餐饮费',
    amount: 240,
    desc: '周末入户走访工作餐 12 份',
    checkStatus: 1,
    voucherFiles: photos.slice(1),
  }),
  claim(3, -6, 1002, 'KH3001', {
    amountType: 4,
    amountTitle: '物料采购费',
    amount: 358.8,
    desc: '测距仪电池、安全绳',
    checkStatus: 3,
    ...checked(-5),
  }),
  claim(4, -8, 1000, 'VS1003', {
    amountType: 5,
    amountTitle: '住宿费',
    amount: 1280,
    desc: '外聘监票人员住宿两晚',
    checkStatus: 4,
    ...checked(-7, '住宿标准为每晚 400 元，请按标准重新申请，并附酒店水单。'),
  }),
  claim(5, -9, 1003, 'JS1004-N25', {
    amountType: 6,
    amountTitle: '其他费用',
    amount: 75,
    desc: '档案盒',
    checkStatus: 5,
    cancelRemark: '重复申请',
  }),
  ...Array.from({ length: 21 }, (_, index) =>
    claim(6 + index, -40 - index, 1000 + (index % 2), index % 2 ? 'WJ1001' : 'VS1002', {
      amountType: 1,
      amountTitle: '交通费',
      amount: 18 + index * 1.5,
      desc: '上门走访往返地铁',
      checkStatus: 3,
      ...checked(-38 - index),
    }),
  ),
  expense(0, -1, {
    amountType: 3,
    amountTitle: '印刷制作费',
    amount: 1280.5,
    desc: '表决票 420 份、公告 54 份，含加急',
    checkStatus: 1,
    voucherFiles: [...photos, { name: '锦绣江南花园三期业主大会公告.pdf', url: notice }],
  }),
  expense(1, -2, { amountType: 1, amountTitle: '交通费', amount: 46, desc: '往返街道办事处递交备案材料', checkStatus: 3 }),
  expense(2, -4, {
    amountType: 4,
    amountTitle: '物料采购费',
    amount: 312.8,
    desc: '横幅 2 条、指引牌 6 块',
    remark: '发票抬头有误，请重新开具后再申报。',
    checkStatus: 4,
    voucherFiles: [{ name: '横幅与指引牌采购清单（含税价及送货安装说明）.pdf', url: notice }],
  }),
  expense(3, -5, {
    amountType: 2,
    amountTitle: '餐饮费',
    amount: 168,
    desc: '唱票当晚工作餐 7 份',
    checkStatus: 5,
    cancelRemark: '金额填写有误',
  }),
  ...Array.from({ length: 20 }, (_, index) =>
    expense(4 + index, -6 - index, { amountType: 1, amountTitle: '交通费', amount: 12 + index, desc: '上门收票往返地铁', checkStatus: 3 }),
  ),
])
