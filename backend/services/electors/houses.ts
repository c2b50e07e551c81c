import type { HouseOfElector, VisitHouseQuery, VisitHouseSearch, VoterHouse } from '@/common/api/pollElectors'
import type { PageOfRows } from '@/common/utils/request'
import { allPhones, ownerNames } from '../../records/communities/households'
import { meetingByCode } from '../../records/meetings/activities'
import { electorOfHouse } from '../../records/electors/electors'
import { houseDetail, houseRow } from '../../records/electors/houseViews'
import { joinStatusOf } from '../../records/electors/voteCounts'
import { isLetOut, joinCodes, voterOf, votersIn, type Voter } from '../../records/electors/voters'
import { pageOf, service, type Call } from '../../service'

type Asked = VisitHouseSearch & Partial<VisitHouseQuery>

const atTheDoor = 3
const byPhone = 1

/** By `visitAction`: never visited, never at the door, never by phone, and whoever is none of these. */
function hasVisitAction({ visits }: Voter, action: number): boolean {
  const had = (type: number) => visits.some(({ visitType }) => visitType === type)
  if (action === 1) return visits.length === 0
  if (action === 2) return !had(atTheDoor)
  if (action === 3) return !had(byPhone)
  return had(atTheDoor) && had(byPhone)
}

function matches(voter: Voter, asked: Asked): boolean {
  const { visits, tickets, elector } = voter
  const { household, rightsStatus } = elector
  const { addrId, visitAction, visitResult = [], voteResult = [], tagCodeList = [], excludeLived } = asked
  const search = (asked.search ?? '').trim().toLowerCase()
  const texts = () => [household.houseName, ownerNames(household), allPhones(household), joinCodes(voter)]
  return (
    (!addrId || household.path.includes(Number(addrId))) &&
    (!asked.rightsStatus || rightsStatus === asked.rightsStatus) &&
    (!visitAction || hasVisitAction(voter, visitAction)) &&
    (visitResult.length === 0 || visitResult.includes(visits.at(-1)?.result ?? 0)) &&
    (voteResult.length === 0 || voteResult.includes(joinStatusOf(tickets))) &&
    (excludeLived !== 1 || !isLetOut(voter)) &&
    (tagCodeList.length === 0 || tagCodesOf(voter).some((code) => tagCodeList.includes(code))) &&
    (!search || texts().some((text) => text.toLowerCase().includes(search)))
  )
}

/** "-1" stands for a house without any. */
const tagCodesOf = ({ elector: { household } }: Voter) =>
  household.tags.length ? household.tags.map(({ tagCode }) => tagCode) : ['-1']

/** Voters stand in the order of their houses; whoever was never visited comes last in the order of visits. */
function inOrder(voters: Voter[], order = 1): Voter[] {
  if (order < 3) return order === 2 ? voters.reverse() : voters
  const latest = ({ visits }: Voter) => visits.at(-1)?.visitDate
  const visited = voters.filter(latest).sort((one, other) => latest(one)!.localeCompare(latest(other)!))
  return [...(order === 4 ? visited.reverse() : visited), ...voters.filter((voter) => !latest(voter))]
}

export default service({
  'POST /poll/visit/house/page': ({ body }: Call<Asked>): PageOfRows<VoterHouse> => {
    const { code } = meetingByCode(body.subjectCode)
    const found = votersIn(code).filter((voter) => matches(voter, body))
    const page = pageOf(inOrder(found, body.orderColumn), body)
    return { ...page, data: page.data.map(houseRow) }
  },

  'POST /poll/visit/house/list': ({ body }: Call<{ subjectCode: string; custCodes: string[] }>): VoterHouse[] =>
    votersIn(body.subjectCode)
      .filter(({ elector }) => body.custCodes.includes(elector.household.custCode))
      .map(houseRow),

  'POST /poll/vote/elector/detail': ({ body }: Call<HouseOfElector>): VoterHouse =>
    houseDetail(voterOf(electorOfHouse(body.subjectCode, body.custCode))),
})
