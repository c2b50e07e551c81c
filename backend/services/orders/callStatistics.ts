/*
 * Sums up the calls made for an order within a span of time, one row for each operator, busiest
 * first. Calls are grouped by operator, and each group is then grouped again by day, household and
 * result.
 */
import type { OperatorCallStats } from '@/common/api/cs'
import { orderByCode } from '../../records/market/orders'
import { byPhone, contactsFor, groupsOf, type Contact } from '../../records/orders/contacts'
import { service, type Call } from '../../service'
import { minutesBetween } from '../../time'

const sumOf = (numbers: number[]) => numbers.reduce((sum, number) => sum + number, 0)

/** Returns the minutes from the first call to the end of the last call, summed over all days. */
const workTime = (calls: Contact[]) =>
  sumOf(
    groupsOf(calls, ({ visitDate }) => visitDate.slice(0, 10)).map((day) => {
      // Needs the calls of a day in order of time. Calls at 09:00 and 11:30, the last one of 4
      // minutes, give 150 + 4 = 154.
      const last = day.at(-1)!
      return minutesBetween(day[0].visitDate, last.visitDate) + last.minutes
    }),
  )

function statisticsOf(calls: Contact[]): Required<OperatorCallStats> {
  const { opCode, opName } = calls[0]
  // Keeps one call for each household, so a house called three times counts once among the votes.
  const houses = groupsOf(calls, ({ household }) => household.custCode).map(([call]) => call!)
  return {
    opCode,
    opName,
    callCount: calls.length,
    workTime: workTime(calls),
    callTime: sumOf(calls.map(({ minutes }) => minutes)),
    voteCount: houses.filter(({ status }) => status > 2).length,
    joinNotVoteCount: houses.filter(({ status }) => status === 2).length,
    visitResultList: groupsOf(calls, ({ resultText }) => resultText).map((alike) => ({ name: alike[0].resultText, count: alike.length })),
  }
}

export default service({
  'POST /cs/assign/tel/op/call/statistics': ({ body }: Call<{ assignCode: string; start: string; end: string }>) => {
    // Times are compared as text, with both ends included, so the bounds must be written like
    // visitDate.
    const calls = contactsFor(orderByCode(body.assignCode), byPhone).filter(
      ({ visitDate }) => visitDate >= body.start && visitDate <= body.end,
    )
    return groupsOf(calls, ({ opCode }) => opCode)
      .map(statisticsOf)
      .sort((one, other) => other.callCount - one.callCount)
  },
})
