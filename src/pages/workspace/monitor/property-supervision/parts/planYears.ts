import type { SupervisionTimeCycle, SupervisionTimeCycleYear } from '@/common/api/supervisionPlans'
import { flatten, listOf, textOf } from '@/features/supervision/storedText'
import { readTime } from '@/features/supervision/timeTexts'

type Years = SupervisionTimeCycleYear[] | null | undefined
export type Plan = SupervisionTimeCycle & { code: string }

export interface PlanMonth {
  /** Contains the year, too, so that the same month of two years opens and closes separately. */
  id: string
  label: string
  plans: Plan[]
}

const isPlan = (cycle: SupervisionTimeCycle): cycle is Plan => Boolean(cycle.code)

export const yearsOf = (years: Years): string[] =>
  listOf<SupervisionTimeCycleYear>(years)
    .map(({ year }) => textOf(year))
    .filter(Boolean)

export const monthsOf = (years: Years, shown: string | undefined): PlanMonth[] =>
  listOf<NonNullable<SupervisionTimeCycleYear['groups']>[number]>(
    listOf<SupervisionTimeCycleYear>(years).find(({ year }) => textOf(year) === shown)?.groups,
  ).map(({ monthTitle, month, cycles }, index) => {
    const label = textOf(monthTitle || month) || `${index + 1}月`
    return { id: `${shown}-${label}`, label, plans: listOf<SupervisionTimeCycle>(cycles).filter(isPlan) }
  })

export const plansIn = (years: Years): Plan[] =>
  flatten(yearsOf(years).map((year) => flatten(monthsOf(years, year).map(({ plans }) => plans))))

export const isOver = ({ endTime }: SupervisionTimeCycle) => (readTime(endTime, { lasting: true }) ?? Infinity) < Date.now()

export const periodOf = ({ startTime, endTime }: SupervisionTimeCycle) => [startTime, endTime].filter(Boolean).join(' 至 ')
