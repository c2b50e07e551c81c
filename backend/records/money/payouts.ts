/*
 * Builds the demo payouts and looks up a payout by its number. `payout` combines a user's account,
 * the matching account card and texts chosen by number into one record; a decided payout also gets
 * the auditor's fields. `points.ts` derives gains from these records, puts new payouts at the top
 * and changes the state of a record in place when an auditor decides.
 */
import type { PayoutOrder } from '@/common/api/ams'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day } from '../../time'
import { accounts } from '../orders/volunteers'
import { accountCards } from './accountCards'

/** States of an exchange, as the server numbers them: the exchange waits, was paid out, or was refused. */
export const payoutStates = { waiting: 2, paid: 3, refused: 4 } as const
type PayoutState = (typeof payoutStates)[keyof typeof payoutStates]
export const payoutStateTexts: Record<PayoutState, string> = { 2: '待打款', 3: '已打款', 4: '已驳回' }

/** An exchange of a user's points. The gains tell which points belong to the exchange (see `points.ts`). */
export interface Payout extends Omit<PayoutOrder, 'status' | 'statusText' | 'balance'> {
  /**
   * Links the payout to the user's account, account card and gains, so it must be the same code in
   * all of them.
   */
  userCode: string
  balance: number
  status: PayoutState
}

const titles = [
  '翠湖雅集第二次业主大会上门收票',
  '锦绣江南花园三期物业服务满意度电话回访',
  '桂语听澜轩公共区域承接查验',
  '学府雅居东苑业主大会公告张贴与横幅悬挂',
]
/**
 * Texts from the user for `submitRemarks`; the auditor's answer goes into `remarks`. Only numbers
 * with remainder 3, such as 3 or 28, get a text.
 */
const remarks = ['', '', '', '本月底前到账即可，谢谢。', '']

function payout(userCode: string, number: number, balance: number, status: PayoutState, createTime: string): Payout {
  // The user must exist among the accounts: for an unknown code, taking the name from undefined
  // throws.
  const { name: userName, phone: userPhone } = accounts().find(({ opCode }) => opCode === userCode)!
  // Prepared for every payout but used only for decided ones. The decision falls on the day of the
  // request at 18:20, so requests must be made earlier in the day.
  const checked: Partial<Payout> = {
    checkUserName: '沈嘉宁',
    checkTime: createTime.replace(/ .*/, ' 18:20:00'),
    remarks: status === payoutStates.paid ? '支付宝已转账' : '收款人姓名与账号不符，请核对后重新申请。',
    checkImageUrl: status === payoutStates.paid ? demoFile('demo-paper-1.svg') : '',
  }
  // Numbers run from PO7001 and must stay below PO7501, where `exchangePoints` starts. `account`
  // is undefined if the user has no card. For a waiting payout the last spread gets false and adds
  // nothing.
  return {
    payOrderNo: `PO${7001 + number}`,
    userCode,
    userName,
    userPhone,
    balance,
    status,
    createTime,
    tradeTitle: titles[number % titles.length],
    orgName: '和润物业湖墅片区运营中心',
    submitRemarks: remarks[number % remarks.length],
    account: accountCards.find((card) => card.userCode === userCode),
    ...(status !== payoutStates.waiting && checked),
  }
}

/** Payouts, the newest first. 26 payouts of 25 people wait; then come the decided payouts. */
export const payouts = collection<Payout>(() => [
  payout('OP1001', 0, 1200, payoutStates.waiting, day(-1, '16:42')),
  ...Array.from({ length: 25 }, (_, index) =>
    payout(
      `OP${5001 + (index % 24)}`,
      index + 1,
      [360, 540, 187.5, 900, 62.5][index % 5],
      payoutStates.waiting,
      day(-1 - Math.floor(index / 4), `${String(15 - (index % 4)).padStart(2, '0')}:1${index % 10}`),
    ),
  ),
  payout('OP1001', 26, 2400, payoutStates.paid, day(-16, '10:05')),
  payout('OP1002', 27, 300, payoutStates.paid, day(-18, '14:31')),
  payout('OP5004', 28, 420, payoutStates.refused, day(-20, '09:12')),
  payout('OP1001', 29, 1200, payoutStates.paid, day(-43, '11:48')),
])

/**
 * Accepts any value, such as an unchecked request parameter. The comparison is strict, so a value
 * that isn't a known number as text gives undefined.
 */
export const payoutByNo = (payOrderNo: unknown) => payouts.find((order) => order.payOrderNo === payOrderNo)
