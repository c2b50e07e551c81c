import { sumOfAmounts } from '@/common/utils/amounts'
import type { FinanceDoc } from '@/common/api/finance'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { date, day } from '../../time'
import { mainCommunity, secondCommunity } from '../communities/communities'

export const auditStates = { waiting: 2, passed: 4, refused: 5, withdrawn: 6 } as const
export type AuditState = (typeof auditStates)[keyof typeof auditStates]

/** A line of a yearly budget, before and after the change; 0 if the line doesn't exist. */
interface ChangedLine {
  name: string
  path: string
  before: number
  after: number
  /** True if the reply names the kind of change as text, as some servers do. */
  typeIsText?: boolean
}

/** A request to change a community's budget of a year. */
export interface BudgetChange {
  code: string
  communityId: number
  applyYear: number
  applyReason: string
  createUserName: string
  createDate: string
  lines: ChangedLine[]
  status: AuditState
  method: number
  /** Total of the budget when the change was decided or withdrawn. Until then the present total counts. */
  totalBefore?: number
  decided?: { by: string; at: string; remark: string; docs: FinanceDoc[] }
}

const thisYear = () => Number(date(0).slice(0, 4))

/** Total of a budget before all of its changes. */
const firstTotal = 1286000

export const changeOf = ({ lines }: Pick<BudgetChange, 'lines'>) => sumOfAmounts(lines.flatMap(({ before, after }) => [after, -before]))

/** Returns the total of a budget with all changes that were approved. */
export const totalOf = ({ communityId, applyYear }: Pick<BudgetChange, 'communityId' | 'applyYear'>, changes = budgetChanges) =>
  sumOfAmounts([
    firstTotal,
    ...changes
      .filter((other) => other.communityId === communityId && other.applyYear === applyYear && other.status === auditStates.passed)
      .map(changeOf),
  ])

const repairs = '公共收益支出 / 共用设施维修'
const greens = '公共收益支出 / 环境与绿化'
const safety = '公共收益支出 / 安全防范 / 消防与监控系统日常维护'
const line = (name: string, path: string, before: number, after: number): ChangedLine => ({ name, path, before, after })

const applicants = ['沈嘉宁', '顾明远', '陈慕华', '欧阳静怡', '周启航']
const reasons: [reason: string, lines: ChangedLine[]][] = [
  ['地下车库照明改为感应灯', [line('车库照明改造', repairs, 18000, 26500)]],
  ['景观水池停用，节省换水与水泵费用', [line('景观水池维护', greens, 12600, 4200)]],
  ['南门道闸老化，需整体更换', [line('门禁与道闸', safety, 0, 23800), line('应急维修备用金', repairs, 60000, 52000)]],
  ['儿童游乐区地垫更换', [line('游乐设施更新', greens, 8000, 15600)]],
  ['监控硬盘扩容', [line('监控系统维护', safety, 9600, 14400)]],
]

const docs: FinanceDoc[] = [
  { name: '业委会表决记录.jpg', url: demoFile('表决票打样.jpg') },
  { originName: '锦绣江南花园三期业主大会公告.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') },
]

function change(number: number, days: number, applyReason: string, lines: ChangedLine[], given: Partial<BudgetChange> = {}): BudgetChange {
  return {
    code: `YS${1001 + number}`,
    communityId: mainCommunity.communityId,
    applyYear: thisYear(),
    applyReason,
    lines,
    createUserName: applicants[number % applicants.length],
    createDate: day(days, `${String(9 + (number % 8)).padStart(2, '0')}:${10 + (number % 45)}`),
    status: auditStates.waiting,
    method: 1 + (number % 2),
    ...given,
  }
}

function decided(
  number: number,
  days: number,
  status: AuditState,
  reason: string,
  lines: ChangedLine[],
  remark: string,
  attached: FinanceDoc[],
  given: Partial<BudgetChange> = {},
): BudgetChange {
  return change(number, days, reason, lines, {
    status,
    decided: { by: '沈嘉宁', at: day(days + 1, '16:20'), remark, docs: attached },
    ...given,
  })
}

/**
 * Budget changes. In the main community, 45 changes of this year wait; then come the decided changes, and last year's. The second
 * community has one change.
 */
export const budgetChanges = collection<BudgetChange>(() => {
  const lastYear = { applyYear: thisYear() - 1 }
  const changes = [
    change(
      0,
      -1,
      '3、5、8 幢电梯曳引机已运行十一年，特种设备检验报告建议更换；原预算只含日常保养，另外两幢的制动器也需一并检修，经业委会与物业现场核实后申请追加',
      [
        line('电梯维修与更新', repairs, 86000, 134600),
        { ...line('特种设备安全检测', safety, 0, 4800), typeIsText: true },
        line('电梯轿厢广告位翻新', repairs, 6500, 0),
      ],
    ),
    change(1, -2, '绿化养护改由物业自行承担，外包费用相应减少', [
      line('绿化外包养护', greens, 96000, 61500),
      line('苗木补种', greens, 0, 8200),
    ]),
    change(2, -2, '两项预算之间调剂，总额不变', [line('楼道粉刷', repairs, 42000, 30000), line('外墙渗漏修补', repairs, 18000, 30000)]),
    ...Array.from({ length: 42 }, (_, index) => change(3 + index, -3 - Math.floor(index / 3), ...reasons[index % reasons.length])),
    decided(
      50,
      -24,
      auditStates.passed,
      '消防水泵房双电源改造',
      [line('消防设施维护', safety, 35000, 58400)],
      '报价与现场情况相符，同意追加。',
      docs,
    ),
    decided(
      51,
      -31,
      auditStates.refused,
      '门厅新增智能快递柜',
      [line('便民设施', greens, 0, 46000)],
      '运营方愿意免费投放，无需动用公共收益。',
      [],
    ),
    change(52, -33, '泳池开放延长一个月', [line('泳池运营', greens, 52000, 64000)], { status: auditStates.withdrawn }),
    decided(53, -40, auditStates.passed, '取消节日灯饰租赁', [line('节日装饰', greens, 15000, 0)], '', docs.slice(0, 1)),
    ...Array.from({ length: 3 }, (_, index) => change(60 + index, -370 - index, ...reasons[index], lastYear)),
    decided(64, -380, auditStates.passed, '补充防汛沙袋与水泵', [line('防汛物资', safety, 5000, 11800)], '汛期前到位。', docs, lastYear),
    change(70, -3, '商业街区路面修补', [line('道路维护', repairs, 22000, 37500)], secondCommunity),
  ]
  // Begins with the oldest change, because each change was decided on the total that the earlier changes had left.
  const known: BudgetChange[] = []
  for (const row of changes.slice().reverse()) {
    if (row.status !== auditStates.waiting) row.totalBefore = totalOf(row, known)
    known.push(row)
  }
  return changes
})
