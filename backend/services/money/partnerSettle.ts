/*
 * Shows a partner its amounts by month, project and order, and records the confirmation of an
 * order. Amounts are derived from the records on each read: `lineOf` works out one project,
 * `detailOf` builds an order from such lines, and the yearly list takes its due amounts from
 * `detailOf`, so list and detail agree. The handlers store only two things, the update time of a
 * project and the name of the person who confirmed an order.
 */
import type {
  PartnerMonth,
  PartnerOutAmountDetail,
  PartnerProjectDetail,
  PartnerSettleLog,
  SettleDocument,
  SettleOrderPartnerDetail,
  SettleOrderProjectLine,
  SettleOrderYear,
} from '@/common/api/partnerSettle'
import { sumOfAmounts } from '@/common/utils/amounts'
import { demoFile } from '../../files'
import { costDetailOf, partnerAmountOf, shareOf } from '../../records/money/partnerAmounts'
import { ownPartner, partnerProjects, type PartnerProject } from '../../records/money/partnerProjects'
import { settleOrders, settleTexts, type SettleOrder } from '../../records/money/settleOrders'
import { type Call, fail, pageOf, service } from '../../service'
import { now } from '../../time'

const projectByCode = (code: unknown) => partnerProjects.find((project) => project.code === code) ?? fail('结算项目不存在')
const orderByCode = (code: unknown) => settleOrders.find((order) => order.code === code) ?? fail('确认单不存在')

/**
 * Contract, invoice and payment are stored as lists with the status first and its text second.
 * Contract and invoice have document names in third place, which the project detail reads itself.
 */
const headOf = ({ name, date, updated, contract, invoice, payment }: PartnerProject) => ({
  projectName: name,
  projectDate: date,
  resultUpdateDate: updated,
  contractStatus: contract[0],
  contractStatusText: contract[1],
  invoiceStatus: invoice[0],
  invoiceStatusText: invoice[1],
  paymentStatus: payment[0],
  paymentStatusText: payment[1],
})

const guideDocument = demoFile('锦绣江南花园三期业主大会公告.pdf')
/** Returns documents with their addresses. The address of the quotation is missing, as after a lost upload. */
const documentsOf = (names: string[]): SettleDocument[] =>
  names.map((fileName) => ({ fileName, fileUrl: fileName.includes('报价单') ? '' : guideDocument }))

/**
 * `borne` is the percentage of the income that the payer of the order bears, all of it by default.
 * An income of 8000 with 60 gives 4800 in `fromPartnerDueAmount`.
 */
function lineOf(code: string, borne = 100) {
  const project = projectByCode(code)
  // A project without amounts becomes a line of zeros, so an order that contains it can still be
  // summed.
  const { startAmount, outAmount, inAmount } = partnerAmountOf(project) ?? { startAmount: 0, outAmount: 0, inAmount: 0 }
  return {
    projectCode: code,
    projectName: project.name,
    projectDate: project.date,
    projectDueAmount: startAmount,
    projectOutAmount: outAmount,
    projectInAmount: inAmount,
    fromPartnerDueAmount: shareOf(inAmount, borne),
  }
}

/**
 * Works out an order from its projects and deductions. Nothing is stored, so changed project
 * amounts show up on the next read.
 */
function detailOf(order: SettleOrder) {
  const list = order.projects.map(({ code, from, to, borne }) => {
    const line = lineOf(code, borne)
    // Both percentages count from the start, so the order covers the step between them: for 4800,
    // from 30 to 80 gives 1440 and 3840, leaving 2400. The cast restores the pair's length, which
    // `map` loses.
    const [settleAmount, expectSettleAmount] = [from, to].map((percent) => shareOf(line.fromPartnerDueAmount, percent)) as [number, number]
    return {
      ...line,
      settleAmount,
      settleAmountPercent: from,
      expectSettleAmount,
      expectSettlePercent: to,
      remainAmount: sumOfAmounts([expectSettleAmount, -settleAmount]),
    } satisfies SettleOrderProjectLine
  })
  const badList = order.deductions.map(({ code, amount }) => {
    // The `!` relies on projects with a deduction having amounts; for one without, this line would
    // throw.
    const { settleAmount, settlePercent } = partnerAmountOf(projectByCode(code))!
    // `parseFloat` reads the leading number of the text, so '30%' gives 30, and text without one
    // gives `NaN` and so 0. `lineOf` is called without `borne`, so these lines show the full
    // income.
    return { ...lineOf(code), settleAmount, settleAmountPercent: parseFloat(settlePercent) || 0, badAmount: amount }
  })
  // Only the remaining amounts count here, not what was settled before. With 2400 remaining and
  // 150 deducted, `lastAmount` is 2250.
  const totalProjectAmount = sumOfAmounts(list.map(({ remainAmount }) => remainAmount))
  const totalBadAmount = sumOfAmounts(badList.map(({ badAmount }) => badAmount))
  return {
    toPartnerName: ownPartner,
    fromPartnerName: order.payer,
    totalProjectAmount,
    totalBadAmount,
    lastAmount: sumOfAmounts([totalProjectAmount, -totalBadAmount]),
    confirmStatus: order.confirmedBy ? 1 : 0,
    list,
    badList,
  } satisfies SettleOrderPartnerDetail
}

export default service({
  'POST /settle/partner/month/project/list': ({ body: { search, month } }: Call<{ search: string; month: string }>): PartnerMonth => {
    const list = partnerProjects
      .filter((project) => project.month === month && project.name.includes(search))
      .map((project) => ({ code: project.code, ...headOf(project), partnerAmount: partnerAmountOf(project) }))
    // Projects without amounts stay in `list` and `totalCount`.
    return { totalSettleAmount: sumOfAmounts(list.map(({ partnerAmount }) => partnerAmount?.settleAmount)), totalCount: list.length, list }
  },

  'GET /settle/partner/project/detail': ({ query }): PartnerProjectDetail => {
    const project = projectByCode(query.projectCode)
    // `lastAmount` is the sum of the events' guide prices here, while in an order it is what is
    // still due.
    return {
      ...headOf(project),
      lastAmount: sumOfAmounts(project.events.map(({ guidePrice }) => guidePrice)),
      partnerAmount: partnerAmountOf(project),
      contractDocument: documentsOf(project.contract[2]),
      invoiceDocument: documentsOf(project.invoice[2]),
    }
  },

  'POST /settle/project/result/partner/calculate': ({ body }) => {
    // Amounts are derived on each read, so a recalculation only has to note its time. The cut
    // after 16 characters drops the seconds, which the log adds again as ':00'.
    projectByCode(body.projectCode).updated = now().slice(0, 16)
  },

  'GET /settle/project/settle/partner/result/log': ({ query }): PartnerSettleLog[] => {
    const project = projectByCode(query.projectCode)
    const { date, updated, bad, settlements } = project
    const amount = partnerAmountOf(project)
    // There is no log until the project has both amounts and an update time.
    if (!amount || !updated) return []
    const { startAmount: preAmount, outAmount, inAmount } = amount
    // The running percentage, raised inside the `map` below, which therefore depends on the order
    // of `settlements`.
    let settled = 0
    // Settlements of 30 and then 20 percent of 8000 give 2400 and 1600, with running amounts of
    // 2400 and 4000.
    const settleLogLst = settlements.map(({ time, percent }, index) => ({
      // The first settlement has only `settleDate`, as older entries do.
      ...(index ? { createTime: time } : { createTime: '', settleDate: time }),
      settleAmount: shareOf(inAmount, percent),
      currentSettleAmount: shareOf(inAmount, (settled += percent)),
    }))
    // The state before any costs or settlements, in which the whole start amount counts as income.
    const before = { createTime: `${date} 18:00:00`, preAmount, outAmount: 0, inAmount: preAmount, badAmount: 0, settleLogLst: [] }
    // The latest state comes first. The settlements are reversed only now, after the running
    // amounts are made; `reverse` works in place, but on the new array from `map`, so the records
    // keep their order.
    return [{ createTime: `${updated}:00`, preAmount, outAmount, inAmount, badAmount: bad, settleLogLst: settleLogLst.reverse() }, before]
  },

  'POST /settle/project/paymentAmount/page': ({ body }) => pageOf(projectByCode(body.projectCode).payments, body),

  'POST /settle/project/partner/out/amount/detail': ({
    body,
  }: Call<{ projectCode: string; projectItemNodes: string[] }>): PartnerOutAmountDetail =>
    costDetailOf(projectByCode(body.projectCode).events.find(({ code }) => code === body.projectItemNodes[0]) ?? fail('场次不存在')),

  'GET /settle/project/settle/user/order/list': ({ query: { search = '', year } }): SettleOrderYear => {
    // The stored year is a number and the query sends text, hence the conversion.
    const orders = settleOrders.filter((order) => order.year === Number(year) && order.title.includes(search))
    const dueOf = (order: SettleOrder) => detailOf(order).lastAmount
    // An order with settle status 3 counts with its full due amount in both totals.
    return {
      totalDueAmount: sumOfAmounts(orders.map(dueOf)),
      totalSettleAmount: sumOfAmounts(orders.filter(({ settleStatus }) => settleStatus === 3).map(dueOf)),
      list: orders.map((order) => ({
        code: order.code,
        orderTitle: order.title,
        dueAmount: dueOf(order),
        fromPartnerName: order.payer,
        confirmStatus: order.confirmedBy ? 1 : 0,
        confirmStatusText: order.confirmedBy ? '已确认' : '待确认',
        confirmUserName: order.confirmedBy,
        settleStatus: order.settleStatus,
        settleStatusText: settleTexts[order.settleStatus],
      })),
    }
  },

  'GET /settle/project/settle/order/partner/detail': ({ query }) => detailOf(orderByCode(query.orderPartnerCode)),

  'POST /settle/project/settle/order/detail/confirm': ({ body, user }) => {
    const order = orderByCode(body.orderPartnerCode)
    // The name doubles as the mark for being confirmed: the list and the detail derive
    // `confirmStatus` from it. A second confirmation fails here, so the first name stays.
    if (order.confirmedBy) fail('该确认单已确认，请勿重复提交')
    order.confirmedBy = user.name
  },
})
