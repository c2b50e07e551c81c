/*
 * Answers the canvassers' requests for houses: a searched and sorted page, a list for given
 * customer codes, and the detail of one house. All start from voters, that is electors with their
 * tickets, and end in a house view. The list follows the order of the voters, not of the codes
 * asked for, and leaves out codes that match nobody.
 */
import type { HouseOfElector, VisitHouseQuery, VisitHouseSearch, VoterHouse } from '@/common/api/pollElectors'
import type { PageOfRows } from '@/common/utils/request'
import { meetingByCode } from '../../records/meetings/activities'
import { electorOfHouse } from '../../records/electors/electors'
import { findHouses } from '../../records/electors/houseSearch'
import { houseDetail, houseRow } from '../../records/electors/houseViews'
import { joinStatusOf } from '../../records/electors/voteCounts'
import { joinCodes, voterOf, votersIn, type Voter } from '../../records/electors/voters'
import { pageOf, service, type Call } from '../../service'

/**
 * Lifts the elector's fields to the top level beside the voter's own, and works out the join
 * status from the tickets on every request, so a new or deleted ticket shows at once.
 */
const soughtHouse = (voter: Voter) => {
  const { household, rightsStatus } = voter.elector
  return { ...voter, household, rightsStatus, joinStatus: joinStatusOf(voter.tickets), joinCodes: joinCodes(voter) }
}

export default service({
  'POST /poll/visit/house/page': ({ body }: Call<VisitHouseSearch & Partial<VisitHouseQuery>>): PageOfRows<VoterHouse> => {
    const { code } = meetingByCode(body.subjectCode)
    // Searching comes before paging, so pages are cut from the matches; only the rows of that page
    // are then turned into views.
    const page = pageOf(findHouses(votersIn(code).map(soughtHouse), body), body)
    return { ...page, data: page.data.map(houseRow) }
  },

  'POST /poll/visit/house/list': ({ body }: Call<{ subjectCode: string; custCodes: string[] }>): VoterHouse[] =>
    votersIn(body.subjectCode)
      .filter(({ elector }) => body.custCodes.includes(elector.household.custCode))
      .map(houseRow),

  'POST /poll/vote/elector/detail': ({ body }: Call<HouseOfElector>): VoterHouse =>
    houseDetail(voterOf(electorOfHouse(body.subjectCode, body.custCode))),
})
