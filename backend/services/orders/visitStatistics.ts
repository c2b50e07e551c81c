/*
 * Turns door visits into figures per canvasser, for votes and for surveys. Each call names a goods
 * type, a subject and a span of time. `visitsByOperator` picks and groups the visits, and each
 * group then becomes one row, either of counts or of the last visit. The two statistics calls
 * share `statisticsOf` and differ in the field under which they return `tookCode`: `notVoteNum`
 * for votes, `noVoteNum` for surveys.
 */
import type { OperatorLastVisit, OperatorVisitStats } from '@/common/api/pollElectors'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { addresses } from '../../records/communities/addresses'
import { atTheDoor, contactsFor, groupsOf, type Contact } from '../../records/orders/contacts'
import { service, type Call } from '../../service'

/** Returns the visits of each canvasser within a span of time, the busiest canvasser first. */
function visitsByOperator(goodsType: number, superCode: string, start: string, end: string): Contact[][] {
  // Both ends belong to the span. The dates are compared as text, so the bounds need the same
  // year-first format as `visitDate`. A bound with only the day sorts before a time on that day.
  const visits = contactsFor({ goodsType, superCode }, atTheDoor).filter(({ visitDate }) => visitDate >= start && visitDate <= end)
  // The sort works on group sizes: groups of 2, 7 and 4 visits come out as 7, 4, 2.
  return groupsOf(visits, ({ opCode }) => opCode).sort((one, other) => other.length - one.length)
}

/** Counts a canvasser's visits. `goHouseVoteNum`: votes on the canvasser's phone; `voteNum`: paper votes that wait for the count. */
function statisticsOf(visits: Contact[]): Required<Omit<OperatorVisitStats, 'notVoteNum' | 'noVoteNum'>> & { tookCode: number } {
  // Needs at least one visit, since the canvasser's code and name are read from the first.
  const { opCode, opName } = visits[0]
  const count = (...results: number[]) => visits.filter(({ result }) => results.includes(result)).length
  // Result 100 alone covers both ways of voting, and status 3 tells them apart. With five visits
  // of result 100, two of them at status 3, `goHouseVoteNum` is 2 and `voteNum` is 5 - 2 = 3.
  const goHouseVoteNum = visits.filter(({ result, status }) => result === 100 && status === 3).length
  return {
    opCode,
    opName,
    visitNum: visits.length,
    goHouseVoteNum,
    voteNum: count(100) - goHouseVoteNum,
    tookCode: count(101),
    noGetNum: count(102),
    notFindNum: count(104),
    livedNum: count(105),
    phoneNum: count(108),
    otherNum: count(106, 109),
  }
}

/**
 * Gives an empty text for a missing or unknown id, so names can be joined without a check when a
 * household has no unit.
 */
const singleName = (id: number | undefined) => addresses.find(({ addrId }) => addrId === id)?.singleName ?? ''

interface AskedSpan {
  subjectCode: string
  startVoteDate: string
  endVoteDate: string
}

export default service({
  'POST /poll/visit/offline/state': ({ body }: Call<AskedSpan>): OperatorVisitStats[] =>
    visitsByOperator(goodsTypes.vote, body.subjectCode, body.startVoteDate, body.endVoteDate)
      .map(statisticsOf)
      .map(({ tookCode: notVoteNum, ...row }) => ({ ...row, notVoteNum })),

  'GET /wj/survey/offline/visit/statistics': ({ query }): OperatorVisitStats[] =>
    visitsByOperator(goodsTypes.survey, query.projectKey!, query.startDate!, query.endDate!)
      .map(statisticsOf)
      .map(({ tookCode: noVoteNum, ...row }) => ({ ...row, noVoteNum })),

  'POST /poll/visit/offline/op': ({ body }: Call<AskedSpan>): OperatorLastVisit[] =>
    visitsByOperator(goodsTypes.vote, body.subjectCode, body.startVoteDate, body.endVoteDate)
      .map((visits) => {
        // Takes the last visit in the order `contactsFor` delivered them, as grouping is followed
        // by no sort within a group.
        const { opName, visitDate, household } = visits.at(-1)!
        // The first two levels of the path are skipped, and the next three are the ids of
        // building, unit and house.
        const [, , building, unit, house] = household.path
        return {
          opName,
          visitDate,
          visitTimes: visits.length,
          visitHouse: singleName(house),
          visitBuildUnit: singleName(building) + singleName(unit),
        }
      })
      .sort((one, other) => other.visitDate.localeCompare(one.visitDate)),
})
