/*
 * Holds sample spendings of community money and works out how much of each budget line is
 * registered, returned, waiting to be returned or left over. `spending` fills in the defaults of a
 * record, while `submitted`, `returned`, `audited` and `registered` build the entries of its
 * `steps`. Registered amounts are stored only in those steps: `linesOf` adds them up by line name
 * at each call, so a new registration step changes its result without a change to `lines`.
 * Returned amounts are kept in `lines` itself, where `endReturn` updates them in place.
 */
import type { FinanceDoc, SpendingApply, SpendingBudgetLine, SpendingHandleRecord, TransactionRegistration } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'
import { mainCommunity } from '../communities/communities'
import { auditStates, type AuditState } from './budgetChanges'
import { publicAccount, transactions } from './transactions'

/** Money of a budget line, without the registered amount: `linesOf` computes this amount from the registrations. */
interface SpentLine {
  /**
   * Registrations find their line by this name, so it has to be unique within a spending: two
   * lines with the same name would each get the whole registered amount.
   */
  name?: string
  applied: number
  returned?: number
  /** Amount of a return that still waits for its audit. */
  returning?: number
}

/** Money that is taken from a community's budget, with the decisions and registrations that followed. */
export interface Spending extends Required<
  Pick<
    SpendingApply,
    'code' | 'applyType' | 'applyReason' | 'applyName' | 'applyTime' | 'applyYear' | 'communityId' | 'spendingApplyStatus'
  >
> {
  /**
   * Stays undefined unless the caller of `spending` passes it. It is independent of
   * `spendingApplyStatus`: ZC1002 has passed as a spending while its second return still waits.
   */
  spendingReturnStatus?: AuditState
  lines: SpentLine[]
  applyDocs: FinanceDoc[]
  /** Steps so far, the newest first. */
  steps: SpendingHandleRecord[]
}

/**
 * The other states have no word here, so a lookup for a waiting step gives undefined.
 */
export const auditWords: Partial<Record<number, string>> = { [auditStates.passed]: '已通过', [auditStates.refused]: '已驳回' }

/**
 * Submissions, audits and the cancelling of a registration carry no `transactionBudgetDetails` and
 * so add nothing.
 */
const registrationsOf = ({ steps }: Spending) => steps.flatMap(({ transactionBudgetDetails }) => transactionBudgetDetails ?? [])

/** Returns the budget lines with all of their amounts. The applied amount is always the sum of the four others. */
export function linesOf(spending: Spending): SpendingBudgetLine[] {
  const budgets = registrationsOf(spending).flatMap(({ budgets }) => budgets ?? [])
  return spending.lines.map(({ name, applied, returned = 0, returning = 0 }) => {
    // Several transactions can pay for one line, so this sums over all registrations: 屋面防水 of
    // ZC1002 gets 8700 + 12800 = 21500.
    const regAmount = sumOfAmounts(budgets.filter((budget) => budget.name === name).map((budget) => budget.regAmount))
    // The rest is derived last, which keeps the sum right whatever the other amounts are. For 屋面防水
    // of ZC1002 it is 30000 - 21500 - 0 - 5500 = 3000.
    return {
      name,
      applyAmount: applied,
      regAmount,
      returnedAmount: returned,
      returnAmount: returning,
      noRegAmount: sumOfAmounts([applied, -regAmount, -returned, -returning]),
    }
  })
}

/** Ends a return. If the return has passed, its money counts as returned, else as not registered. */
export function endReturn({ lines }: Spending, passed: boolean): void {
  for (const line of lines) {
    // Adds to the earlier returns instead of replacing them, because a line can be returned in
    // parts: 工程监理与审价服务 of ZC1002 goes from 1500 to 1500 + 1300 = 2800.
    if (passed) line.returned = sumOfAmounts([line.returned, line.returning])
    // Cleared in both cases. After a passed return the amount would otherwise be subtracted twice
    // in `linesOf`; after a refused one, clearing it is what moves the money back to
    // `noRegAmount`.
    line.returning = 0
  }
}

const report: FinanceDoc = { name: '特种设备定期检验报告.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') }
const quote: FinanceDoc = {
  originName: '3、5、8 幢曳引机更换报价汇总（含拆旧、吊装与报检费用）.pdf',
  url: demoFile('锦绣江南花园三期业主大会公告.pdf'),
}
const photos: FinanceDoc[] = ['3幢曳引机现场.jpg', '表决票打样.jpg', '印刷费收据.jpg'].map((name) => ({ name, url: demoFile(name) }))

/**
 * The step copies names and amounts into new objects, so a later `endReturn` on the same lines
 * leaves the history as it was. `given` comes last and can replace any field, as the oldest step
 * of ZC1001 does with its budget details.
 */
const submitted = (by: string, at: string, lines: SpentLine[], given: Partial<SpendingHandleRecord> = {}): SpendingHandleRecord => ({
  handleType: 1,
  handleTitle: '提交支出申请',
  handleStatus: auditStates.waiting,
  handleUserName: by,
  handleTime: at,
  handleAmount: sumOfAmounts(lines.map(({ applied }) => applied)),
  relatedBudgetDetails: lines.map(({ name, applied }) => ({ name, applyAmount: applied })),
  ...given,
})

/**
 * Takes the lines of this one return, not those of the spending, so the total covers just this
 * request: 5500 + 1300 = 6800 for the newest return of ZC1002.
 */
const returned = (by: string, at: string, lines: SpendingBudgetLine[]): SpendingHandleRecord => ({
  handleType: 2,
  handleTitle: '提交退回申请',
  handleStatus: auditStates.waiting,
  handleUserName: by,
  handleTime: at,
  handleAmount: sumOfAmounts(lines.map(({ returnAmount }) => returnAmount)),
  relatedBudgetDetails: lines,
})

/**
 * `handleType` tells which kind of step was decided and has to match it: 1 for a step from
 * `submitted`, 2 for one from `returned`.
 */
export const audited = (
  handleType: number,
  handleStatus: AuditState,
  by: string,
  at: string,
  remark = '',
  docs: FinanceDoc[] = [],
): SpendingHandleRecord => ({
  handleType,
  handleTitle: '审核',
  handleStatus,
  handleStatusName: auditWords[handleStatus],
  handleUserName: by,
  handleTime: at,
  handleRemark: remark,
  handleDocs: docs,
})

/** Returns a registration: the part of each transaction that counts for each budget line. */
const registered = (by: string, at: string, ...found: [code: string, budgets: Record<string, number>][]): SpendingHandleRecord => ({
  handleType: 3,
  handleTitle: '登记交易记录',
  handleUserName: by,
  handleTime: at,
  transactionBudgetDetails: found.map(([code, budgets]): TransactionRegistration => {
    // The code has to exist in `transactions`; with an unknown one, taking the fields from
    // undefined throws.
    const { expenseSummary, amount } = transactions.find((transaction) => transaction.code === code)!
    return {
      code,
      name: expenseSummary,
      amount,
      currentRegTotal: sumOfAmounts(Object.values(budgets)),
      budgets: Object.entries(budgets).map(([name, regAmount]) => ({ name, regAmount })),
    }
  }),
})

/**
 * Builds a waiting application whose only step is its submission. A caller that passes another
 * `applyTime` should pass `steps` as well, because the default step is built from the computed
 * time.
 */
function spending(number: number, days: number, applyReason: string, lines: SpentLine[], given: Partial<Spending> = {}): Spending {
  const applyName = ['沈嘉宁', '陈慕华', '顾明远'][number % 3]
  // The remainders keep the time valid, with hours from 10 to 17 and minutes from 30 to 39: number
  // 4 gives 14:34. Steps written out by hand repeat this time, so changing the formula would
  // separate them from their spending.
  const applyTime = day(days, `1${number % 8}:3${number % 10}`)
  return {
    code: `ZC${1001 + number}`,
    communityId: mainCommunity.communityId,
    applyYear: Number(date(0).slice(0, 4)),
    applyType: 1,
    applyReason,
    applyName,
    applyTime,
    spendingApplyStatus: auditStates.waiting,
    lines,
    applyDocs: [],
    steps: [submitted(applyName, applyTime, lines)],
    ...given,
  }
}

/** Spendings in every state, the newest first. */
export const spendings = collection<Spending>(() => {
  // The lines are created inside the callback because `endReturn` changes such objects in place;
  // each run of the callback starts with fresh amounts.
  const lift = [
    { name: '电梯维修与更新', applied: 32000 },
    { name: '工程监理与审价服务', applied: 6200 },
    { name: '公共设施安全检测', applied: 4800 },
    { name: '应急维修备用金', applied: 5600 },
  ]
  // `returned` and `returning` have to agree with the return steps of ZC1002: 1500 has passed,
  // while 5500 and 1300 still wait.
  const roof = [
    { name: '屋面防水', applied: 30000, returning: 5500 },
    { name: '工程监理与审价服务', applied: 6000, returned: 1500, returning: 1300 },
  ]
  // The registrations use up the first line, 28000 + 12000 + 5000 = 45000, and take 4400 + 200 =
  // 4600 of the second, which leaves 2200.
  const machine = [
    { name: '电梯维修与更新', applied: 45000 },
    { name: '公共设施安全检测', applied: 6800 },
  ]
  // Registered and returned money cover this line exactly: 6240 + 560 = 6800, so nothing is left
  // unregistered.
  const fire = [{ name: '消防设施维护', applied: 6800 }]
  // `spending` fills in the year of `date(0)` however far back `days` reaches, so an older
  // spending has to bring its own year.
  const lastYear = { applyYear: Number(date(0).slice(0, 4)) - 1 }
  const passed = { spendingApplyStatus: auditStates.passed }
  return [
    spending(0, -1, '3、5、8 幢电梯曳引机已运行十一年，检验报告建议更换', lift, {
      applyTime: day(-1, '09:12'),
      applyDocs: [...photos, report, quote],
      steps: [
        submitted('沈嘉宁', day(-1, '09:12'), lift),
        audited(
          1,
          auditStates.refused,
          '傅清和',
          day(-3, '16:40'),
          '只有一家维保单位的报价，请补充第二家报价后重新提交。',
          photos.slice(1, 2),
        ),
        submitted('沈嘉宁', day(-4, '10:25'), lift, { relatedBudgetDetails: [] }),
      ],
    }),
    spending(1, -2, '屋面防水工程量核减，剩余款项退回预算', roof, {
      ...passed,
      applyType: 2,
      spendingReturnStatus: auditStates.waiting,
      applyDocs: [report],
      steps: [
        returned('陈慕华', day(-2, '11:31'), [
          { name: '屋面防水', returnAmount: 5500 },
          { name: '工程监理与审价服务', returnAmount: 1300 },
        ]),
        registered('顾明远', day(-13, '09:40'), ['JY2005', { 屋面防水: 8700 }]),
        audited(2, auditStates.passed, '傅清和', day(-15, '15:02')),
        returned('陈慕华', day(-16, '14:20'), [{ name: '工程监理与审价服务', returnAmount: 1500 }]),
        registered('顾明远', day(-19, '10:15'), ['JY2004', { 屋面防水: 12800 }]),
        audited(1, auditStates.passed, '傅清和', day(-27, '17:30'), '同意，按实际工程量结算。'),
        submitted('陈慕华', day(-28, '10:06'), roof),
      ],
    }),
    spending(2, -2, '楼道照明更换', [{ name: '照明与用电', applied: 3860.5 }, { applied: 240 }]),
    spending(3, -5, '南门岗亭空调购置', [{ name: '办公与值守设备', applied: 4299 }], { applyDocs: photos.slice(2) }),
    spending(4, -60, '1 幢电梯曳引机更换', machine, {
      ...passed,
      applyDocs: [photos[0], report],
      steps: [
        { handleType: 3, handleTitle: '撤销登记', handleUserName: '顾明远', handleTime: day(-30, '09:05') },
        registered(
          '顾明远',
          day(-35, '14:12'),
          ['JY2002', { 电梯维修与更新: 12000, 公共设施安全检测: 4400 }],
          ['JY2003', { 电梯维修与更新: 5000, 公共设施安全检测: 200 }],
        ),
        registered('顾明远', day(-50, '11:26'), ['JY2001', { 电梯维修与更新: 28000 }]),
        audited(1, auditStates.passed, '沈嘉宁', day(-58, '10:40'), '检验报告与报价齐全，同意支出。', [photos[2], report]),
        submitted('陈慕华', day(-60, '14:34'), machine),
      ],
    }),
    spending(5, -12, '消防器材年检', fire, {
      ...passed,
      applyType: 2,
      spendingReturnStatus: auditStates.passed,
      applyTime: day(-7, '15:35'),
      lines: [{ ...fire[0], returned: 560 }],
      steps: [
        audited(2, auditStates.passed, '沈嘉宁', day(-6, '16:05')),
        returned('顾明远', day(-7, '15:35'), [{ name: '消防设施维护', returnAmount: 560 }]),
        registered('顾明远', day(-8, '09:20'), ['JY2006', { 消防设施维护: 6240 }]),
        audited(1, auditStates.passed, '沈嘉宁', day(-11, '11:48')),
        submitted('顾明远', day(-12, '15:35'), fire),
      ],
    }),
    spending(6, -22, '会所门厅更换真皮沙发', [{ name: '公共区域家具', applied: 26800 }], {
      spendingApplyStatus: auditStates.refused,
      steps: [
        audited(1, auditStates.refused, '沈嘉宁', day(-21, '09:15'), '不属于必要支出，请改报维修费用。'),
        submitted('沈嘉宁', day(-22, '16:36'), [{ name: '公共区域家具', applied: 26800 }]),
      ],
    }),
    spending(7, -26, '端午社区活动物料', [{ name: '社区文化活动', applied: 5200 }], { spendingApplyStatus: auditStates.withdrawn }),
    spending(8, -372, '年终化粪池清掏', [{ name: '环境保洁', applied: 8400 }], lastYear),
    // The platform's own account counts as a community, too.
    spending(9, -3, '平台公共活动场地租赁', [{ name: '场地租赁', applied: 3000 }], { communityId: 0 }),
  ].sort((one, other) => other.applyTime.localeCompare(one.applyTime))
})

/**
 * Community 0 is falsy and gets the platform's account; every other id gets the same public
 * account.
 */
export const accountOf = ({ communityId }: Spending) => (communityId ? publicAccount : '平台公共账户')
