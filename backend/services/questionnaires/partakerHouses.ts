/*
 * Lists the households that take part in a questionnaire and records visits to them. For the list,
 * each partaker is brought into the shape that `findHouses` searches, then filtered, sorted and
 * paged, and only then turned into a full row. A visit that ends with a code handed out or a vote
 * also goes to `takeResult`, and the household's status is derived from those results on the next
 * read.
 */
import type {
  PartakerHouse,
  PartakerHouseQuery,
  PartakerInfo,
  PartakerVisit,
  PartakerVisitRecord,
  ProjectCommunity,
} from '@/common/api/partakerHouses'
import type { PageOfRows } from '@/common/utils/request'
import { outcomeTexts, tookCode, votedWithCode } from '@/features/canvass/visitOutcomes'
import { communityById } from '../../records/communities/communities'
import { housesOfOwner, ownerNames, ownerPhones } from '../../records/communities/households'
import { findHouses, type SoughtHouse } from '../../records/electors/houseSearch'
import { visitTypes } from '../../records/electors/visits'
import { partakerByCode, partakerById, partakersOf, type Partaker } from '../../records/questionnaires/partakers'
import { questionnaireByKey } from '../../records/questionnaires/projects'
import { doorStatusOf, doorTexts, resultsOf, takeResult } from '../../records/questionnaires/results'
import { addPartakerVisit, visitsOf } from '../../records/questionnaires/visits'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * The channel under which results from a visit are passed to `takeResult`.
 */
const atTheDoor = 2
/** The `orderColumn` for `findHouses`, by the `sortType` of the call. */
const orders = [1, 1, 4, 3, 2]

/**
 * Carries the partaker through the search, so that `rowOf` can get back to it from a found
 * household.
 */
interface CanvassedPartaker extends SoughtHouse {
  partaker: Partaker
}

/**
 * Adapts a partaker to the fields that `findHouses` expects. Visits are copied with `result`
 * added, since here the outcome is stored as `visitResult`. A partaker may have several results,
 * whose codes are joined into one text.
 */
function canvassed(partaker: Partaker): CanvassedPartaker {
  const own = resultsOf(partaker)
  return {
    partaker,
    household: partaker.household,
    rightsStatus: 1,
    joinStatus: doorStatusOf(own),
    joinCodes: own.map(({ voteCode }) => voteCode).join('、'),
    visits: visitsOf(partaker).map((visit) => ({ ...visit, result: visit.visitResult })),
  }
}

function rowOf({ partaker, household, joinStatus, joinCodes }: CanvassedPartaker): PartakerHouse {
  const { projectKey, id, code: partakerCode } = partaker
  const { communityId, name: communityName } = communityById(household.communityId)
  // The last entry counts as the latest visit. Without visits it is undefined, the `lastVisit`
  // fields stay undefined and `visitRemarks` becomes "[]".
  const latest = visitsOf(partaker).at(-1)
  // `multipleHouse` is 1 if the owner has more than one house, otherwise 0. `visitRemarks` is a
  // JSON text of the parts between semicolons without empty ones: "a;;b" becomes ["a","b"].
  return {
    id,
    partakerCode,
    projectKey,
    projectStatus: questionnaireByKey(projectKey).status,
    communityId,
    communityName,
    custCode: household.custCode,
    houseId: household.houseId,
    totalHouseName: household.houseName,
    buildArea: household.buildArea,
    selfPartakerName: ownerNames(household),
    selfPhoneNum: ownerPhones(household),
    phoneNum: ownerPhones(household),
    voteStatus: joinStatus,
    voteStatusText: doorTexts[joinStatus],
    voteCode: joinCodes,
    multipleHouse: Number(housesOfOwner(household).length > 1),
    lastVisitTime: latest?.visitDate,
    lastVisitResult: latest && outcomeTexts[latest.visitResult],
    lastVisitRemarks: latest?.remark,
    visitRemarks: JSON.stringify(latest?.remark.split(';').filter(Boolean) ?? []),
  }
}

export default service({
  'POST /wj/project/community/list': ({ body }): ProjectCommunity[] =>
    questionnaireByKey(body.projectKey).communityIds.map((communityId) => ({
      communityId,
      communityName: communityById(communityId).name,
    })),

  'POST /wj/offline/partaker/house/page': ({ body }: Call<PartakerHouseQuery>): PageOfRows<PartakerHouse> => {
    const { sortType, visitResultList = [] } = body
    // `sortType` serves as an index into `orders`: 2 gives column 4, 3 gives 3, and 4 gives 2. A
    // -1 among the visit results stands for any outcome, so the filter is passed on empty.
    const found = findHouses(partakersOf(questionnaireByKey(body.projectKey)).map(canvassed), {
      search: body.queryCondition,
      addrId: body.addrId,
      excludeLived: body.noOwnerLive,
      orderColumn: orders[sortType],
      voteResult: body.partakeStatuses,
      visitResult: visitResultList.includes(-1) ? [] : visitResultList,
    })
    // `rowOf` looks up the community, questionnaire and visits for each row, so it runs only on
    // the rows of the page.
    const page = pageOf(found, body)
    return { ...page, data: page.data.map(rowOf) }
  },

  'GET /wj/single/partaker/info/get': ({ query }): PartakerInfo => {
    const { household } = partakerByCode(query.partakerCode)
    return { partakerName: ownerNames(household), phoneNum: ownerPhones(household) }
  },

  'POST /wj/offline/visit/add': ({ body, user }: Call<PartakerVisit>) => {
    const { projectKey, status } = questionnaireByKey(body.projectKey)
    const partaker = partakerById(body.partakerId)
    // The partaker is found by id alone, so this makes sure that it belongs to the questionnaire
    // named in the call.
    if (partaker.projectKey !== projectKey) fail('参与者不在本次问卷范围内')
    // Visits are accepted only while the questionnaire has status 2 or 3. Both checks come before
    // the first write.
    if (status !== 2 && status !== 3) fail('问卷未在进行中，无法拜访')
    const { visitResult, visitImages, remarks: remark } = body
    // Only a code handed out (status 2) or a vote with a code (status 4) creates or changes a
    // result. The visit then keeps the code that `takeResult` returns; for other outcomes it keeps
    // the code as sent.
    const voteCode =
      visitResult === votedWithCode || visitResult === tookCode
        ? takeResult(projectKey, {
            status: visitResult === tookCode ? 2 : 4,
            channel: atTheDoor,
            partakerId: partaker.id,
            voteCode: body.voteCode,
          }).voteCode
        : body.voteCode
    // Comes after `takeResult`, so a code that is rejected there, such as one held by another
    // household, leaves no visit behind. Missing images are stored as an empty list.
    addPartakerVisit(partaker, user, { visitType: 3, visitResult, voteCode, remark, visitImages: visitImages ?? [] })
  },

  'POST /wj/visit/record/query': ({ body }: Call<{ partakerId: number }>): PartakerVisitRecord[] => {
    const partaker = partakerById(body.partakerId)
    // Latest visit first. `map` creates a new array, so `reverse` doesn't touch the order on which
    // `at(-1)` in `rowOf` relies. The texts for outcome and type are set after the spread and
    // replace the numbers.
    return visitsOf(partaker)
      .map(({ visitType, visitResult, remark: visitRemark, ...visit }) => ({
        ...visit,
        houseName: partaker.household.houseName,
        visitRemark,
        visitResult: outcomeTexts[visitResult],
        visitTypeMsg: visitTypes[visitType],
      }))
      .reverse()
  },
})
