import { listOfflineParticipantHouses, type ParticipantHouseQuery } from '@/common/api/wjParticipants'
import type { LoadPage } from '@/components/paged-list/listPage'
import { normalizeSurveyParticipant, type SurveyParticipant } from './participant'
import type { SurveyContext } from './participantHandOvers'
import { repliedPage } from './repliedPage'

/** Adds the survey and its community to a household if the server hasn't sent them. */
export const inContext = (house: SurveyParticipant, { surveyCode, communityId, communityName = '' }: SurveyContext): SurveyParticipant => ({
  ...house,
  surveyCode: house.surveyCode || surveyCode,
  communityId: house.communityId ?? communityId,
  communityName: house.communityName || communityName,
})

/** Loads the households of a survey page by page, for the list and for swipes from one household to the next. */
export const participantPages =
  (context: SurveyContext): LoadPage<SurveyParticipant, ParticipantHouseQuery> =>
  async (pageNo, pageSize, query) => {
    const { rows, ...counts } = repliedPage(await listOfflineParticipantHouses({ ...query, pageNo, pageSize }))
    return { ...counts, rows: rows!.map((house) => inContext(normalizeSurveyParticipant(house), context)) }
  }
