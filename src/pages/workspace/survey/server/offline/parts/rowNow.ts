import type { ParticipantDetail } from '@/common/api/wjParticipants'
import { normalizeSurveyParticipant, type SurveyParticipant } from '@/features/survey/participant'

/** A row of the list, with what the server tells of its household by now. */
export function rowNow(row: SurveyParticipant, detail: ParticipantDetail): SurveyParticipant {
  const house = normalizeSurveyParticipant(row, detail)
  return { ...house, visitDate: house.lastVisitDate, visitResult: house.lastVisitResultStr, visitRemark: house.remark }
}
