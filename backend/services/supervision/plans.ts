/*
 * Serves the supervision plans of a project as a list grouped by year and month, and lets a caller
 * create, edit and delete them. Plans sit in a shared array beside the items and visits that refer
 * to a plan by its code, so creating a plan also adds items, and deleting one also removes its
 * items and visits. Start times are handled as text that begins with year and month, so slicing
 * and text comparison take the place of date arithmetic.
 */
import type { SupervisionTimeCycleEdit, SupervisionTimeCycleYear } from '@/common/api/supervisionPlans'
import { remove } from '../../collection'
import { pointsIn, supervisedItems } from '../../records/supervision/items'
import { type SupervisionPlan, supervisionPlans } from '../../records/supervision/plans'
import { supervisionVisits } from '../../records/supervision/visits'
import { type Call, fail, service } from '../../service'

const planByCode = (code: unknown) => supervisionPlans.find((plan) => plan.code === code) ?? fail('监理计划不存在')

/** Returns all months between the first and the last plan of a year, the latest first. */
function yearOf(year: string, plans: SupervisionPlan[]): SupervisionTimeCycleYear {
  const monthOf = ({ startTime }: SupervisionPlan) => Number(startTime.slice(5, 7))
  const months = plans.map(monthOf)
  const last = Math.max(...months)
  // Months without a plan still get a group, with empty cycles: plans in March and June give a
  // length of 6 - 3 + 1 = 4 and the months 6, 5, 4, 3. The plans must not be empty, which the list
  // route ensures by taking its years from the plans themselves.
  return {
    year,
    groups: Array.from({ length: last - Math.min(...months) + 1 }, (_, index) => last - index).map((month) => ({
      month,
      monthTitle: `${month}月`,
      cycles: plans.filter((plan) => monthOf(plan) === month).map(({ projectCode: _project, ...plan }) => plan),
    })),
  }
}

function checked<Edit extends Pick<SupervisionTimeCycleEdit, 'title' | 'startTime' | 'endTime'>>(edit: Edit): Edit {
  if (!edit.title.trim()) fail('计划标题不能为空')
  // Equal times pass. The negated comparison also refuses a missing time, because comparing with
  // undefined gives false.
  if (!(edit.startTime <= edit.endTime)) fail('结束时间需不早于开始时间')
  return edit
}

let lastPlan = 4000

export default service({
  'GET /eval/supervision/time/cycle/list': ({ query }): SupervisionTimeCycleYear[] => {
    // The filter makes a new array, so the sort leaves the shared one in its own order.
    const plans = supervisionPlans
      .filter(({ projectCode }) => projectCode === query.projectCode)
      .sort((one, other) => other.startTime.localeCompare(one.startTime))
    // A Set keeps the order of insertion, so the years come out latest first, like the plans.
    const years = [...new Set(plans.map(({ startTime }) => startTime.slice(0, 4)))]
    return years.map((year) =>
      yearOf(
        year,
        plans.filter(({ startTime }) => startTime.startsWith(year)),
      ),
    )
  },

  'POST /eval/supervision/time/cycle/create': ({ body }: Call<Omit<SupervisionPlan, 'code'>>) => {
    // Counts up before use, so the first new plan gets JH4001. A plan that is refused by the next
    // line still uses up its number.
    const code = `JH${++lastPlan}`
    supervisionPlans.push({ ...checked(body), code })
    supervisedItems.push(...pointsIn(code).filter(({ projectCode }) => projectCode === body.projectCode))
  },

  'POST /eval/supervision/time/cycle/edit': ({ body }: Call<SupervisionTimeCycleEdit>) => {
    // Picks just these fields, so an edit can't move a plan to another project or change its code.
    const { code, title, startTime, endTime } = checked(body)
    Object.assign(planByCode(code), { title, startTime, endTime })
  },

  'POST /eval/supervision/time/cycle/delete': ({ body }) => {
    // Looks the plan up first, so that an unknown code fails before anything is removed.
    const { code } = planByCode(body.code)
    remove(supervisionPlans, (plan) => plan.code === code)
    remove(supervisedItems, ({ cycleCode }) => cycleCode === code)
    remove(supervisionVisits, ({ cycleCode }) => cycleCode === code)
  },
})
