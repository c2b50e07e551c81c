import dayjs from 'dayjs'
import { collection } from '../../collection'
import { inspectionProjects } from './projects'

/** One round of an assessment: a month. */
export interface Cycle {
  assignCode: string
  code: string
  title: string
  /** Months from now; negative: it is over. */
  months: number
}

export const cycles = collection<Cycle>(() =>
  inspectionProjects
    .filter(({ assignType }) => assignType === 2)
    .flatMap(({ assignCode }) =>
      [1, 0, -1, -2].map((months) => {
        const month = dayjs().add(months, 'month')
        return { assignCode, code: `${assignCode}-${month.format('YYYYMM')}`, title: month.format('YYYY年M月考核'), months }
      }),
    ),
)

/** Results belong to the cycle under way; empty: the project has none. */
export const currentCycleCode = (assignCode: string) => cycles.find((cycle) => cycle.assignCode === assignCode && !cycle.months)?.code ?? ''
