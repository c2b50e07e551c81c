import type { OperatorCallStats } from '@/common/api/cs'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { electorByCode } from '../../records/electors/electors'
import { ticketsOf } from '../../records/electors/tickets'
import { visits } from '../../records/electors/visits'
import { joinStatusOf } from '../../records/electors/voteCounts'
import { orderByCode, type ServiceOrder } from '../../records/market/orders'
import { answersOf, joinStatusOf as answerStatusOf } from '../../records/surveys/answers'
import { participantByCode } from '../../records/surveys/participants'
import { surveyVisits } from '../../records/surveys/surveyVisits'
import { service, type Call } from '../../service'
import { minutesBetween } from '../../time'

interface CountedCall {
  opCode: string
  opName: string
  visitDate: string
  minutes: number
  result: string
  house: string
  /** How far the house has come by now: 2 has a ballot, 3 and 4 have cast it. */
  status: number
}

const byPhone = ({ visitType }: { visitType?: unknown }) => visitType === 1

function callsFor({ goodsType, superCode }: ServiceOrder): CountedCall[] {
  if (goodsType === goodsTypes.survey) {
    return surveyVisits
      .filter((visit) => byPhone(visit) && participantByCode(visit.participantCode).surveyCode === superCode)
      .map(({ opCode = '', opName = '', visitDate, minutes = 0, visitResultText: result = '', participantCode: house }) => ({
        ...{ opCode, opName, visitDate, minutes, result, house },
        status: answerStatusOf(answersOf(participantByCode(house))),
      }))
  }
  return visits
    .filter((visit) => byPhone(visit) && visit.subjectCode === superCode)
    .map(({ opCode, opName = '', visitDate, minutes = 0, result, electorCode: house }) => ({
      ...{ opCode, opName, visitDate, minutes, result: outcomeTexts[result]!, house },
      status: joinStatusOf(ticketsOf(electorByCode(house))),
    }))
}

const groupsOf = <Row>(rows: Row[], keyOf: (row: Row) => string): Row[][] => {
  const groups = new Map<string, Row[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return [...groups.values()]
}

const sumOf = (numbers: number[]) => numbers.reduce((sum, number) => sum + number, 0)

/** On each day from the first call to the end of the last one. */
const workTime = (calls: CountedCall[]) =>
  sumOf(
    groupsOf(calls, ({ visitDate }) => visitDate.slice(0, 10)).map((day) => {
      const last = day.at(-1)!
      return minutesBetween(day[0]!.visitDate, last.visitDate) + last.minutes
    }),
  )

function statisticsOf(calls: CountedCall[]): Required<OperatorCallStats> {
  const { opCode, opName } = calls[0]!
  const houses = groupsOf(calls, ({ house }) => house).map(([call]) => call!)
  return {
    ...{ opCode, opName, callCount: calls.length, workTime: workTime(calls), callTime: sumOf(calls.map(({ minutes }) => minutes)) },
    voteCount: houses.filter(({ status }) => status > 2).length,
    joinNotVoteCount: houses.filter(({ status }) => status === 2).length,
    visitResultList: groupsOf(calls, ({ result }) => result).map((alike) => ({ name: alike[0]!.result, count: alike.length })),
  }
}

export default service({
  'POST /cs/assign/tel/op/call/statistics': ({ body }: Call<{ assignCode: string; start: string; end: string }>) => {
    const order = orderByCode(body.assignCode)
    const calls = callsFor(order).filter(({ visitDate }) => visitDate >= body.start && visitDate <= body.end)
    return groupsOf(calls, ({ opCode }) => opCode)
      .map(statisticsOf)
      .sort((one, other) => other.callCount - one.callCount)
  },
})
