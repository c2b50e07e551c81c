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

/** The households that the list had loaded, the one that shows, and how the last page was asked for. */
export interface ParticipantList {
  data: SurveyParticipant[]
  currentIndex: number
  /** Absent: the household was opened by itself. */
  queryParams?: ParticipantHouseQuery & { pageNo: number; pageSize: number }
  total?: number
  surveyContext: SurveyContext
}
export const surveyOfflineParticipantListInfo = handOver<ParticipantList>('surveyOfflineParticipantListInfo')

/** The household at whose door the canvasser stands. */
export const surveyHousehold = partakerBaseInfo<SurveyParticipant>('survey')

/** For the forms at the door: the household of their address, as the card last knew it. */
export function handedParticipant(surveyCode: string, participantCode: string): SurveyParticipant | undefined {
  const { surveyContext, data } = surveyOfflineParticipantListInfo.read() ?? {}
  return surveyContext?.surveyCode === surveyCode ? data?.find((house) => house.participantCode === participantCode) : undefined
}

/** Under which code an answer was recorded, for the card of its household. */
export const surveyOfflineAnswerSubmitResult = handOver<{
  participantCode: string
  joinCode: string
  submissionId?: number | string
  submissionCode?: string
}>('surveyOfflineAnswerSubmitResult')
