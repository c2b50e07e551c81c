import { normalizeSurveyParticipant } from '@/features/survey/participant'
import type { ParticipantList } from '@/features/survey/participantHandOvers'
import { alike } from '@/mixins/saving/copy'

interface AskedHouse {
  surveyCode: string
  participantCode?: string
  custCode?: string
}

/**
 * The household of an address, among those that the list had loaded. They outlive their canvass: of another survey, or
 * without this household, they don't count, and it stands alone. Undefined where the address names none.
 */
export function handedHouses(
  list: ParticipantList | undefined,
  { surveyCode, participantCode, custCode }: AskedHouse,
): ParticipantList | undefined {
  if (!participantCode && !custCode) return undefined
  const isOfSurvey = list?.surveyContext?.surveyCode === surveyCode
  const currentIndex = isOfSurvey
    ? list.data.findIndex((house) => (participantCode ? house.participantCode === participantCode : alike(house.custCode, custCode)))
    : -1
  if (currentIndex >= 0) return { ...list!, currentIndex }
  return { data: [normalizeSurveyParticipant({ surveyCode, participantCode, custCode })], currentIndex: 0, surveyContext: { surveyCode } }
}
