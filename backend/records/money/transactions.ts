/*
 * Builds the sample bookings of one public account together with the balance after each of them.
 * `expense` fills in the fields that outgoing payments share, and the one income is written out in
 * full. The `map` step then adds the bank number, account name and running balance to each row, so
 * the rows have to stay in order of time.
 */
import type { FinanceDoc, PublicTransaction } from '@/common/api/finance'
import { sumOfAmounts } from '@/common/utils/amounts'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day } from '../../time'

/** Income or expense of a community's public account. */
export interface Transaction extends PublicTransaction {
  code: string
  expenseSummary: string
  amount: number
}

const openingBalance = 486200.35

const invoice: FinanceDoc = { name: '维修费发票.jpg', url: demoFile('印刷费收据.jpg') }
const contract: FinanceDoc = { name: '电梯维修合同（盖章）.pdf', url: demoFile('锦绣江南花园三期业主大会公告.pdf') }
const receipt: FinanceDoc = { originName: '银行回单.jpg', url: demoFile('横幅送货单.jpg') }

/** Transactions, built from the oldest on, because each balance follows from the balance before. */
export const transactions = collection<Transaction>(() => {
  // Starts anew in each run of the callback, so a second run doesn't continue from the last
  // balance.
  let balance = openingBalance
  return [
    expense(1, -52, '电梯曳引机更换首付款', 28000, '杭州恒升电梯工程有限公司', {
      contractInfo: [contract],
      invoiceInfo: [invoice],
      voucherInfo: [receipt],
    }),
    expense(2, -38, '电梯曳引机更换尾款', 16400, '杭州恒升电梯工程有限公司', { invoiceInfo: [invoice] }),
    {
      code: 'JY2003',
      expenseSummary: '老旧电梯改造补助到账',
      transactionType: 1,
      transactionTypeName: '收入',
      totalIncomeTypeName: '政府补助',
      amount: 5200,
      counterParty: '湖墅街道办事处',
      transactionDate: day(-36, '10:08'),
      paymentMethodName: '银行转账',
      publicRemark: '抵扣本次改造费用',
      voucherInfo: [receipt],
    },
    expense(4, -20, '屋面防水材料采购', 12800, '拱墅区宏达建材经营部', { bankTransactionNo: '', paymentMethodName: '现金支票' }),
    expense(5, -14, '屋面防水施工进度款', 8700, '浙江固安防水工程有限公司', { voucherInfo: [receipt] }),
    expense(6, -9, '消防器材年检', 6240, '杭州安泰消防技术服务有限公司'),
  ].map((transaction) => {
    // Amounts are stored without a sign, and type 1 alone adds. The first rows give 486200.35 -
    // 28000 = 458200.35, then 441800.35, then 447000.35 after the income of 5200.
    balance = sumOfAmounts([balance, transaction.transactionType === 1 ? transaction.amount : -transaction.amount])
    return {
      bankTransactionNo: `3301${transaction.code.slice(2)}0086${String(transaction.amount).padStart(6, '0')}`,
      accountName: publicAccount,
      balanceAfter: balance,
      ...transaction,
    }
  })
})

/**
 * The callback above reads this constant, so it must not run before this line has been reached.
 */
export const publicAccount = '锦绣江南花园三期业主委员会公共收益账户'

function expense(
  number: number,
  days: number,
  expenseSummary: string,
  amount: number,
  counterParty: string,
  given: Partial<Transaction> = {},
): Transaction {
  // `number` has to be a single digit from 1 to 9, because it is also put into the time: 4 gives
  // JY2004 at 14:24, while 10 would give an impossible hour.
  return {
    code: `JY${2000 + number}`,
    expenseSummary,
    transactionType: 2,
    transactionTypeName: '支出',
    amount,
    counterParty,
    transactionDate: day(days, `1${number}:2${number}`),
    paymentMethodName: '银行转账',
    ...given,
  }
}
