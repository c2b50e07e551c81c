import dayjs from 'dayjs'
import { collection } from '../../collection'
import { inspectionProjects } from './projects'

/** A round of an assessment: one month. */
interface Cycle {
  assignCode: string
  code: string
  title: string
  /** Months from now; negative for a past month. */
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

/** Returns the code of the present cycle, to which new results belong; empty for a project without cycles. */
export const currentCycleCode = (assignCode: string) => cycles.find((cycle) => cycle.assignCode === assignCode && !cycle.months)?.code ?? ''
