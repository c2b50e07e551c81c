/*
 * Answers household lookups for surveys. The page call finds a survey's participants, runs each
 * through canvassed, searches them with findHouses and cuts out the requested page. The two detail
 * calls start from one participant, found by survey and customer code or by participant code
 * alone, and pass it through canvassed as well before shaping the reply.
 */
import type { ParticipantDetail, ParticipantHouse, ParticipantHouseQuery } from '@/common/api/wjParticipants'
import type { PageOfRows } from '@/common/utils/request'
import { findHouses } from '../../records/electors/houseSearch'
import { canvassed, participantDetail, participantHouse } from '../../records/surveys/participantHouses'
import { participantByCode, participantOfHouse, participantsOf } from '../../records/surveys/participants'
import { surveyByCode } from '../../records/surveys/surveys'
import { pageOf, service, type Call } from '../../service'

export default service({
  'POST /wj/participant/offline/house/page': ({ body }: Call<ParticipantHouseQuery>): PageOfRows<ParticipantHouse> => {
    const page = pageOf(findHouses(participantsOf(surveyByCode(body.surveyCode)).map(canvassed), body), body)
    // Rows are shaped after paging, so participantHouse runs only for the households of the
    // requested page.
    return { ...page, data: page.data.map(participantHouse) }
  },

  'POST /wj/participant/house/info': ({ body }: Call<{ surveyCode: string; custCode: string }>): ParticipantDetail =>
    participantDetail(canvassed(participantOfHouse(surveyByCode(body.surveyCode), body.custCode))),

  'GET /wj/participant/info/get': ({ query }): ParticipantDetail => participantDetail(canvassed(participantByCode(query.participantCode))),
})
