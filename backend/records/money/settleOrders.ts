import { collection } from '../../collection'
import { date } from '../../time'

/** A payment to a partner for one or more projects. The partner has to confirm the payment. */
export interface SettleOrder {
  code: string
  title: string
  year: number
  payer: string
  confirmedBy: string
  /** 1 to come, 2 under way, 3 paid. */
  settleStatus: number
  /** Settled part of each project's income before and after the payment, in per cent. `borne`: the payer's share of the income. */
  projects: { code: string; from: number; to: number; borne?: number }[]
  deductions: { code: string; amount: number }[]
}

export const settleTexts: Record<number, string> = { 1: '待结算', 2: '结算中', 3: '已结算' }

export const settleOrders = collection<SettleOrder>(() => [
  order('QR1001', '上门收票&满意度调查 第二期结算', 0, {
    payer: '锦绣江南花园业主委员会',
    projects: [
      { code: 'JS1001', from: 60, to: 80 },
      { code: 'JS1004', from: 50, to: 75, borne: 60 },
    ],
    deductions: [{ code: 'JS1003', amount: 460 }],
  }),
  order('QR1002', '桂语听澜轩（一期）电梯专项评估首期结算', 0, {
    payer: '桂语社区服务中心',
    projects: [{ code: 'JS1002', from: 0, to: 30 }],
  }),
  order('QR1003', '学府雅居东苑物业满意度调查结算', 0, {
    payer: '学府雅居东苑业主委员会',
    confirmedBy: '沈嘉宁',
    settleStatus: 3,
    projects: [{ code: 'JS1003', from: 0, to: 95 }],
  }),
  order('QR1004', '锦绣江南花园三期上门收票 第一期结算', 0, {
    payer: '锦绣江南花园业主委员会',
    confirmedBy: '顾明远',
    settleStatus: 3,
    projects: [{ code: 'JS1001', from: 0, to: 60 }],
  }),
  // The costs were higher than the income: the partner pays back.
  order('QR1005', '莲花嘉园加装电梯意见征询结算', 0, {
    payer: '莲花嘉园业主委员会',
    confirmedBy: '沈嘉宁',
    settleStatus: 2,
    projects: [{ code: 'JS1006', from: 0, to: 100 }],
  }),
  order('QR0901', '翠湖雅集第二次业主大会分幢上门服务结算', -1, {
    payer: '翠湖雅集业主委员会',
    confirmedBy: '沈嘉宁',
    settleStatus: 3,
    projects: [{ code: 'JS1004', from: 0, to: 50 }],
  }),
])

function order(
  code: string,
  title: string,
  years: number,
  given: Pick<SettleOrder, 'payer' | 'projects'> & Partial<SettleOrder>,
): SettleOrder {
  return { code, title, year: Number(date(0).slice(0, 4)) + years, confirmedBy: '', settleStatus: 1, deductions: [], ...given }
}
