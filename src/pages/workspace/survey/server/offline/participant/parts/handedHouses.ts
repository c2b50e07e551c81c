import { alike } from '@/common/utils/copy'
import { normalizeSurveyParticipant } from '@/features/survey/participant'
import type { ParticipantList } from '@/features/survey/participantHandOvers'

interface AskedHouse {
  surveyCode: string
  participantCode?: string
  custCode?: string
}

/**
 * Returns the stored list of households, with the household of the page address as the current one. If the list belongs to another
 * survey or lacks the household, returns only this household. Returns undefined if the address names no household.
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
