import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import type { Household } from '../communities/households'
import { electorByCode } from '../electors/electors'
import { ticketsOf } from '../electors/tickets'
import { visits } from '../electors/visits'
import { joinStatusOf } from '../electors/voteCounts'
import type { ServiceOrder } from '../market/orders'
import { answersOf, joinStatusOf as answerStatusOf } from '../surveys/answers'
import { participantByCode } from '../surveys/participants'
import { surveyVisits } from '../surveys/surveyVisits'

/** A call to a house or a visit to it, for the vote or survey behind a service order. */
export interface Contact {
  code: string
  opCode: string
  opName: string
  visitDate: string
  minutes: number
  result: number
  resultText: string
  remark: string
  household: Household
  /** Present state of the house: 1 has no join code, 2 has a join code, 3 or 4 has voted or answered. */
  status: number
}

export const byPhone = 1
export const atTheDoor = 3

/** Returns the calls or visits for an order, the earliest first. */
export function contactsFor({ goodsType, superCode }: Pick<ServiceOrder, 'goodsType' | 'superCode'>, type: number): Contact[] {
  if (goodsType === goodsTypes.survey) {
    return surveyVisits
      .filter(({ visitType, participantCode }) => visitType === type && participantByCode(participantCode).surveyCode === superCode)
      .map(
        ({
          code,
          opCode = '',
          opName = '',
          visitDate,
          minutes = 0,
          visitResult: result,
          visitResultText,
          remark = '',
          participantCode,
        }) => {
          const participant = participantByCode(participantCode)
          return {
            code,
            opCode,
            opName,
            visitDate,
            minutes,
            result,
            resultText: visitResultText ?? '',
            remark,
            household: participant.household,
            status: answerStatusOf(answersOf(participant)),
          }
        },
      )
  }
  return visits
    .filter(({ visitType, subjectCode }) => visitType === type && subjectCode === superCode)
    .map(({ code, opCode, opName = '', visitDate, minutes = 0, result, remark = '', electorCode }) => {
      const elector = electorByCode(electorCode)
      return {
        code,
        opCode,
        opName,
        visitDate,
        minutes,
        result,
        resultText: outcomeTexts[result] ?? '',
        remark,
        household: elector.household,
        status: joinStatusOf(ticketsOf(elector)),
      }
    })
}

/** Groups rows by their key. The groups are in the order of their first rows. */
export function groupsOf<Row>(rows: Row[], keyOf: (row: Row) => string): Row[][] {
  const groups = new Map<string, Row[]>()
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row])
  return [...groups.values()]
}
