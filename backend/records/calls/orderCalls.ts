import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { collection } from '../../collection'
import { canvassedCommunity } from '../communities/communities'
import { allPhones, households, type Household } from '../communities/households'
import type { Elector } from '../electors/electors'
import { joinStatusOf } from '../electors/voteCounts'
import { votersIn } from '../electors/voters'
import type { ServiceOrder } from '../market/orders'
import { answersOf, joinStatusOf as answerStatusOf } from '../surveys/answers'
import { participantsOf } from '../surveys/participants'
import { surveyByCode } from '../surveys/surveys'
import { surveyVisits } from '../surveys/surveyVisits'

/** A house whose people are called for a service order. */
interface CalledHouse {
  household: Household
  /** Missing if the order serves a survey. */
  elector?: Elector
  /** 1 has not joined, 2 has a code, 3 has voted or answered. */
  status: number
  /** Calls and visits, the earliest first. */
  contacts: { visitType: number; result: number; calledPhone?: string; remark?: string }[]
  /** True if a vote by phone did not pass its check. */
  overseeNoPass: boolean
}

/** A call to one number of a house. Each number is a separate call. */
export interface OrderCall extends CalledHouse {
  phone: string
}

export function callsOf({ goodsType, superCode }: ServiceOrder): OrderCall[] {
  const houses = goodsType === goodsTypes.vote ? votingHouses(superCode) : goodsType === goodsTypes.survey ? answeringHouses(superCode) : []
  return houses.flatMap((house) =>
    allPhones(house.household)
      .split('/')
      .filter(Boolean)
      .map((phone) => ({ ...house, phone })),
  )
}

const votingHouses = (subjectCode: string): CalledHouse[] =>
  votersIn(subjectCode)
    .filter(({ elector }) => elector.rightsStatus === 1)
    .map(({ elector, visits, tickets }) => ({
      elector,
      household: elector.household,
      contacts: visits,
      status: Math.min(joinStatusOf(tickets), 3),
      overseeNoPass: tickets.some((ticket) => ticket.overseeNoPass),
    }))

const answeringHouses = (surveyCode: string): CalledHouse[] =>
  participantsOf(surveyByCode(surveyCode)).map((participant) => ({
    household: participant.household,
    status: Math.min(answerStatusOf(answersOf(participant)), 3),
    overseeNoPass: false,
    contacts: surveyVisits
      .filter(({ participantCode }) => participantCode === participant.code)
      .map(({ visitType, visitResult, calledPhone, remark }) => ({
        visitType: Number(visitType),
        result: Number(visitResult),
        calledPhone,
        remark,
      })),
  }))

/** Calls that are assigned to a telephonist; all other calls wait. */
export const allocatedCalls = collection<{ goodsCode: string; custCode: string; phone: string; userCode: string }>(() =>
  (
    [
      ['1幢1单元101室', '13800007712', 'OP1001'],
      ['1幢2单元102室', '13800007721', 'OP1102'],
      ['1幢2单元102室', '13800007722', 'OP1102'],
      ['1幢2单元201室', '13800007731', 'OP1101'],
      ['2幢1单元302室', '13810001281', 'OP1101'],
      ['2幢2单元202室', '13810001309', 'OP1101'],
      ['5幢1单元202室', '13810001351', 'OP1103'],
      ['5幢2单元301室', '13810001400', 'OP1101'],
    ] as const
  ).map(([name, phone, userCode]) => {
    const { custCode } = households.find(
      ({ communityId, houseName }) => communityId === canvassedCommunity.communityId && houseName === name,
    )!
    return { goodsCode: 'GO2001', custCode, phone, userCode }
  }),
)
