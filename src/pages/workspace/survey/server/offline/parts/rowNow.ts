import type { ParticipantDetail } from '@/common/api/wjParticipants'
import { normalizeSurveyParticipant, type SurveyParticipant } from '@/features/survey/participant'

/** Returns a row of the list, updated with the household's present details. */
export function rowNow(row: SurveyParticipant, detail: ParticipantDetail): SurveyParticipant {
  const house = normalizeSurveyParticipant(row, detail)
  return { ...house, visitDate: house.lastVisitDate, visitResult: house.lastVisitResultStr, visitRemark: house.remark }
}
