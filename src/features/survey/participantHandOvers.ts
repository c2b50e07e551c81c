import type { ParticipantHouseQuery } from '@/common/api/wjParticipants'
import { partakerBaseInfo } from '@/features/canvass/partakerBaseInfo'
import { handOver } from '@/runtime'
import type { SurveyParticipant } from './participant'

/** The survey that a canvass serves, and its community. */
export interface SurveyContext {
  surveyCode: string
  communityId?: number | string
  communityName?: string
}

/** Households that the list had loaded, the shown household, and the query of the last page. */
export interface ParticipantList {
  data: SurveyParticipant[]
  currentIndex: number
  /** Left out: the household was opened on its own, not from a list. */
  queryParams?: ParticipantHouseQuery & { pageNo: number; pageSize: number }
  total?: number
  surveyContext: SurveyContext
}
export const surveyOfflineParticipantListInfo = handOver<ParticipantList>('surveyOfflineParticipantListInfo')

/** The household at whose door the canvasser stands. */
export const surveyHousehold = partakerBaseInfo<SurveyParticipant>('survey')

/**
 * Returns the household of a form at the door, by the codes in the address of the form. The household is taken from the list that was
 * handed over last; undefined if this list doesn't have the household.
 */
export function handedParticipant(surveyCode: string, participantCode: string): SurveyParticipant | undefined {
  const { surveyContext, data } = surveyOfflineParticipantListInfo.read() ?? {}
  return surveyContext?.surveyCode === surveyCode ? data?.find((house) => house.participantCode === participantCode) : undefined
}

/** Code under which an answer was recorded, for the card of its household. */
export const surveyOfflineAnswerSubmitResult = handOver<{
  participantCode: string
  joinCode: string
  submissionId?: number | string
  submissionCode?: string
}>('surveyOfflineAnswerSubmitResult')
