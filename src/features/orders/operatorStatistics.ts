import type { BarSeries } from '@/common/charts/bars'
import { handOver } from '@/runtime'

interface NamedCount {
  name: string
  count: number
}

/** What one of those who serve an order has done, by the names that it is shown under. */
export interface OperatorFigures {
  opCode: string
  /** Some have none. */
  opName?: string
  totalCounts: NamedCount[]
  visitResultList: NamedCount[]
}

/** How the work of one kind of service is counted. */
export interface OperatorStatistics<Row extends OperatorFigures = OperatorFigures> {
  /** `code` is the order's, `superCode` that of the activity; the days are "YYYY-MM-DD". */
  load(order: ServedOrder, firstDay: string, lastDay: string): Promise<{ data?: Row[] | null }>
  bars: (Omit<BarSeries, 'values'> & { count: (row: Row) => number | undefined })[]
}

export interface ServedOrder {
  code: string
  superCode: string
}

/** For the page of all operators; it stays there when the page closes. */
export const operatorsOfOrder = handOver<ServedOrder & { data: OperatorFigures[] }>('GoodUserServiceResultInfo')

/** What stands for somebody where a name is needed. */
export const operatorName = ({ opName }: OperatorFigures) => opName || '未填写姓名'

export const countText = ({ name, count }: NamedCount) => (name.includes('时长') ? `${count}分钟` : String(count))
