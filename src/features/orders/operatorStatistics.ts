import type { BarSeries } from '@/common/charts/bars'
import { handOver } from '@/runtime'

interface NamedCount {
  name: string
  count: number
}

/** Figures about the work of one operator, with the names under which they are shown. */
export interface OperatorFigures {
  opCode: string
  /** Some operators have no name. */
  opName?: string
  totalCounts: NamedCount[]
  visitResultList: NamedCount[]
}

/** Source of the figures for one kind of service, and the bars of their chart. */
export interface OperatorStatistics<Row extends OperatorFigures = OperatorFigures> {
  /** Loads the figures of all operators. `code` belongs to the order, `superCode` to its activity; the days are "YYYY-MM-DD". */
  load(order: ServedOrder, firstDay: string, lastDay: string): Promise<{ data?: Row[] | null }>
  bars: (Omit<BarSeries, 'values'> & { count: (row: Row) => number | undefined })[]
}

export interface ServedOrder {
  code: string
  superCode: string
}

/** Figures for the page that lists all operators. */
export const operatorsOfOrder = handOver<ServedOrder & { data: OperatorFigures[] }>('GoodUserServiceResultInfo')

/** Returns the name of an operator, or a text that stands for a missing name. */
export const operatorName = ({ opName }: OperatorFigures) => opName || '未填写姓名'

export const countText = ({ name, count }: NamedCount) => (name.includes('时长') ? `${count}分钟` : String(count))
