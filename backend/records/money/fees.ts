import type { SettleAmountRecord } from '@/common/api/settle'
import { collection } from '../../collection'
import { date, day } from '../../time'
import { orders, type ServiceOrder } from '../market/orders'
import { work } from '../market/work'

/** Work that a person has done in one kind of service of a project, in the unit by which the service is paid. */
export interface Workload {
  activityCode: string
  channel: number
  userCode: string
  period: number
}

/** Points that were paid to a person for work. */
export interface Fee extends Omit<SettleAmountRecord, 'statusText' | 'amount'> {
  activityCode: string
  channel: number
  userCode: string
  amount: number
  serviceDate: string
  remark: string
}

export const feeStates = { paid: 2, refunded: 3 } as const

/** Number of people with a workload, by kind of service. In projects without an entry, all people who serve have a workload. */
const served: Partial<Record<string, number[]>> = { VS1201: [12, 1, 2, 3, 0] }
const periods = [3, 2.5, 4, 0, 1.5, 6, 2, 3.5]

/** Returns the people who serve or have served a channel. The third demo login is left out as a second account of the first. */
const peopleOf = ({ code }: ServiceOrder, channel: number) =>
  work.filter((row) => row.goodsCode === code && row.opId !== 1003 && row.channels.includes(channel)).map(({ opId }) => `OP${opId}`)

export const workloads = collection<Workload>(() =>
  orders.flatMap((order) =>
    order.channels.flatMap(({ type }) =>
      peopleOf(order, type)
        .slice(0, served[order.superCode]?.[type - 1])
        .map((userCode, index): Workload => ({
          activityCode: order.superCode,
          channel: type,
          userCode,
          period: periods[index % periods.length],
        })),
    ),
  ),
)

/** Adds a workload of one unit, such as a day, unless the person already has a workload in this kind of service. */
export function addWorkload(activityCode: string, channel: number, userCode: string): void {
  const isKnown = workloads.some((row) => row.activityCode === activityCode && row.channel === channel && row.userCode === userCode)
  if (!isKnown) workloads.push({ activityCode, channel, userCode, period: 1 })
}

const feeOf = (userCode: string, number: number, days: number, given: Pick<Fee, 'amount' | 'servicePeriod'> & Partial<Fee>): Fee => ({
  code: `FE${3001 + number}`,
  activityCode: 'VS1201',
  channel: 1,
  userCode,
  amountTypeText: '服务费',
  status: feeStates.paid,
  createUserName: '沈嘉宁',
  doneUserName: '顾明远',
  serviceDate: date(days - 1),
  payTime: day(days, `1${number % 9}:2${number % 6}`),
  remark: '',
  ...given,
})

/** Demo fees. New fees are added at the top (`addFee`). The first login has more fees than a page holds. */
export const fees = collection<Fee>(() => {
  const people = workloads
    .filter(({ activityCode, channel, period }) => activityCode === 'VS1201' && channel === 1 && period)
    .map(({ userCode }) => userCode)
  const refunded = { status: feeStates.refunded, refundUserName: '顾明远', refundTime: day(-1, '17:05') }
  return [
    feeOf('OP1001', 0, -2, { amount: 180, servicePeriod: '1天' }),
    feeOf('OP1001', 1, -3, { amount: 12.5, servicePeriod: '1次', amountTypeText: '交通补贴' }),
    feeOf('OP1001', 2, -3, { amount: 90, servicePeriod: '0.5天', ...refunded, refundRemark: '当天下午改由他人值守，按实际时长重新结算。' }),
    feeOf('OP1001', 3, -4, { amount: 3, servicePeriod: '1次', amountTypeText: '餐费补贴' }),
    ...Array.from({ length: 19 }, (_, index) =>
      feeOf('OP1001', 4 + index, -5 - index, {
        amount: index % 3 ? 2.5 : 4,
        servicePeriod: '1次',
        amountTypeText: index % 3 ? '交通补贴' : '餐费补贴',
      }),
    ),
    ...people.slice(1, 6).map((userCode, index) =>
      feeOf(userCode, 30 + index, -2 - index, {
        amount: [180, 270, 62.5, 180, 360][index],
        servicePeriod: `${[1, 1.5, 0.5, 1, 2][index]}天`,
      }),
    ),
    feeOf(people[2], 40, -6, { amount: 60, servicePeriod: '0.5天', ...refunded, refundRemark: '' }),
    feeOf(people[0], 41, -7, { amount: 75, servicePeriod: '30分钟', channel: 2 }),
  ]
})
