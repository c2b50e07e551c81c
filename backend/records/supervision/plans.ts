import type { SupervisionTimeCycle } from '@/common/api/supervisionPlans'
import { collection } from '../../collection'
import { date } from '../../time'

/** A period in which the points of a project are supervised. */
export interface SupervisionPlan extends SupervisionTimeCycle {
  code: string
  title: string
  startTime: string
  endTime: string
  projectCode: string
}

/** A running plan. Most of its points have been visited. */
export const demoPlan = 'JH3001'
/** A running plan whose points haven't been visited yet. */
export const freshPlan = 'JH3002'

const plan = (code: string, title: string, startTime: string, endTime: string): SupervisionPlan => ({
  code,
  title,
  startTime,
  endTime,
  type: 99,
  projectCode: 'JL3002',
})
const wholeDays = (first: number, last: number) => [`${date(first)} 00:00`, `${date(last)} 23:59`] as const

/** Plans of all projects. Between the third and the fourth plan there is a month in which no plan begins. */
export const supervisionPlans = collection<SupervisionPlan>(() => [
  plan(demoPlan, '物业服务季度监理', ...wholeDays(-40, 50)),
  plan(freshPlan, '消防通道与地下车库专项监理', `${date(-2)} 08:30`, `${date(12)} 18:00`),
  plan('JH3003', '秩序维护监理', ...wholeDays(-76, -42)),
  plan('JH3004', '汛期前排水与保洁监理', ...wholeDays(-140, -105)),
  plan('JH3005', '年度服务质量监理', ...wholeDays(-400, -366)),
])
