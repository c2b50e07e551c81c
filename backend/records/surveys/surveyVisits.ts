import { randomUUID } from 'node:crypto'
import type { VisitRemarkTag } from '@/common/api/pollElectors'
import type { SentSurveyVisit } from '@/common/api/wjAnswers'
import { collection } from '../../collection'
import { now } from '../../time'
import type { User } from '../account/users'
import type { Household } from '../communities/households'
import { markedTags } from '../electors/remarkTags'
import { channelOfType, channels, visitTypes } from '../electors/visits'
import { demoVisits } from './demoVisits'
import { participants, type Participant } from './participants'

/** A contact with a participant. Replies contain the whole record. */
export interface SurveyVisit extends SentSurveyVisit {
  code: string
  participantCode: string
  opCode?: string
  visitDate: string
  visitType: number
  visitResult: number
  /** Length of a call. */
  minutes?: number
  /** Codes of the phrases in the remark. Only visits at the door can have such codes. */
  remarkTags?: string[]
}

export type SurveyVisitPlan = Pick<SurveyVisit, 'visitType' | 'visitResult'> & Partial<SurveyVisit>

/** Visits to all participants, the earliest first. */
export const surveyVisits = collection<SurveyVisit>(() =>
  participants
    .flatMap((participant, place) =>
      demoVisits(participant, place).map((visit, index) => newVisit(participant, { code: `${participant.code}-V${index + 1}`, ...visit })),
    )
    .sort((one, other) => one.visitDate.localeCompare(other.visitDate)),
)

const visitResults: Record<number, string> = {
  100: '已填写',
  101: '已领取参与码，未填写',
  102: '不参与',
  104: '没找到参与者',
  105: '非自住',
  108: '计划电话填写',
  109: '计划其他填写',
  303: '未接通',
  305: '已接通，稍后联系',
  310: '号码错误',
  318: '已通知',
  501: '线上已参与，未填写',
  902: '信息变更',
  910: '业主信息变更',
  935: '权属信息变更',
}

function newVisit({ code, household }: Participant, given: SurveyVisitPlan): SurveyVisit {
  const { visitType, visitResult } = given
  const channel = channelOfType[visitType]
  return {
    code: `SV${randomUUID().slice(0, 8)}`,
    participantCode: code,
    visitDate: now(),
    houseName: household.houseName,
    visitTypeText: visitTypes[visitType],
    visitResultText: visitResults[visitResult],
    channel,
    channelTxt: channels[channel],
    ...given,
  }
}

/** Returns the visits to a participant, the earliest first. */
export const visitsTo = ({ code }: Participant) => surveyVisits.filter(({ participantCode }) => participantCode === code)

/**
 * Returns all phrases. `laterFlag`: ticked at the latest visit that has `remarkTags`. `earlierFlag`: ticked at this visit and at an
 * earlier one. If the house has a special tag, `specialHousehold` has `laterFlag`, too.
 */
export function tickedTagsOf(household: Household): VisitRemarkTag[] {
  const [latest = [], ...earlier] = surveyVisits
    .flatMap(({ participantCode, remarkTags }) => (remarkTags && participantCode.endsWith(`-${household.custCode}`) ? [remarkTags] : []))
    .reverse()
  return markedTags(
    household,
    latest,
    earlier.flat().filter((code) => latest.includes(code)),
  )
}

export const addSurveyVisit = (participant: Participant, { opCode, name: opName }: User, given: SurveyVisitPlan): void =>
  void surveyVisits.push(newVisit(participant, { opCode, opName, ...given }))
