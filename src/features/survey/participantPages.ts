import { listOfflineParticipantHouses, type ParticipantHouseQuery } from '@/common/api/wjParticipants'
import type { LoadPage } from '@/components/paged-list/listPage'
import { normalizeSurveyParticipant, type SurveyParticipant } from './participant'
import type { SurveyContext } from './participantHandOvers'
import { repliedPage } from './repliedPage'

/** A household knows its survey, also where the server doesn't say it. */
export const inContext = (house: SurveyParticipant, { surveyCode, communityId, communityName = '' }: SurveyContext): SurveyParticipant => ({
  ...house,
  surveyCode: house.surveyCode || surveyCode,
  communityId: house.communityId ?? communityId,
  communityName: house.communityName || communityName,
})

/** The households of a survey page by page, for the list and for swipes from one to the next. */
export const participantPages =
  (context: SurveyContext): LoadPage<SurveyParticipant, ParticipantHouseQuery> =>
  async (pageNo, pageSize, query) => {
    const { rows, ...counts } = repliedPage(await listOfflineParticipantHouses({ ...query, pageNo, pageSize }))
    return { ...counts, rows: rows!.map((house) => inContext(normalizeSurveyParticipant(house), context)) }
  }
