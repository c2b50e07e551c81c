/*
 * Combines a participant with the household, the answers and the visits, and shapes the result as
 * a list row or as a detail page. `canvassed` comes first: it gathers everything once, and both
 * views read only what it returns plus lookups about the household and community. The views take
 * the last visit as the latest, so the visits must be in order of time.
 */
import type { ParticipantDetail, ParticipantHouse } from '@/common/api/wjParticipants'
import { communityById } from '../communities/communities'
import { housesOfOwner, ownerNames, ownerPhones } from '../communities/households'
import { isSpecial, tagText } from '../communities/houseTags'
import type { SoughtHouse } from '../electors/houseSearch'
import { rightsTexts } from '../electors/houseViews'
import { specialHousehold } from '../electors/remarkTags'
import { answersOf, joinStatusOf } from './answers'
import type { Participant } from './participants'
import { visitsTo, type SurveyVisit } from './surveyVisits'

/** Search value "信息变更". Finds visits with this result and with any of the `ownerChanges`. */
const changed = 902
/**
 * For searching, these results are merged into `changed`: a visit with `visitResult` 935 gets
 * `result` 902 and keeps 935 in `visitResult`.
 */
const ownerChanges = [910, 935]

/**
 * The join status is the index. It starts at 1, so the empty text at place 0 keeps the others
 * aligned: status 2 gives "已领未投".
 */
const joinTexts = ['', '未填写', '已领未投', '已填写', '已领已投']

/** A participant with the data by which canvassers search for a house. */
interface CanvassedParticipant extends SoughtHouse {
  participant: Participant
  visits: (SurveyVisit & { result: number })[]
}

export function canvassed(participant: Participant): CanvassedParticipant {
  // Includes codes that were given out but not answered. All codes are joined into one text, while
  // the status follows the last record with an answer: records with status 3, 4 and 2, in this
  // order, give 4. Without records, the status is 1 and the text is empty.
  const own = answersOf(participant)
  return {
    participant,
    household: participant.household,
    rightsStatus: participant.rightStatus,
    joinStatus: joinStatusOf(own),
    joinCodes: own.map(({ joinCode }) => joinCode).join('、'),
    visits: visitsTo(participant).map((visit) => ({
      ...visit,
      result: ownerChanges.includes(visit.visitResult) ? changed : visit.visitResult,
    })),
  }
}

/**
 * Both views spread these fields first, so a field of the same name in a view would replace the
 * one from here.
 */
const common = ({ participant: { surveyCode }, household, joinStatus, joinCodes }: CanvassedParticipant) => ({
  surveyCode,
  custCode: household.custCode,
  houseCode: String(household.houseId),
  houseName: household.houseName,
  joinStatus,
  joinStatusStr: joinTexts[joinStatus],
  joinCode: joinCodes,
  buildArea: household.buildArea,
})

/** Returns a house as a row of the list. */
export function participantHouse(house: CanvassedParticipant): ParticipantHouse {
  const { participant, household, rightsStatus, visits } = house
  // Undefined if there was no visit; the three visit fields of the row are then undefined too.
  const latest = visits.at(-1)
  // A row shows one tag, the first special one. Without one, `tagText` isn't called and the field
  // stays undefined.
  const special = household.tags.find(isSpecial)
  return {
    ...common(house),
    participantCode: participant.code,
    houseId: household.houseId,
    totalName: ownerNames(household),
    totalPhone: ownerPhones(household),
    rightsStatus,
    rightsStatusTxt: rightsTexts[rightsStatus],
    tagText: special && tagText(special.tagCode),
    visitResult: latest?.visitResultText,
    visitDate: latest?.visitDate,
    visitRemark: latest?.remark,
  }
}

/** Returns a house with all details for its own page. */
export function participantDetail(house: CanvassedParticipant): ParticipantDetail {
  const { participant, household, rightsStatus, visits } = house
  const { communityId, name: communityName } = communityById(household.communityId)
  const latest = visits.at(-1)
  const special = household.tags.filter(isSpecial)
  const tags = household.tags.map(({ tagCode, remark }) => ({ code: tagCode, text: tagText(tagCode), remark }))
  // `errPhone` collects the numbers of visits with result 310. The empty array makes `flatMap`
  // skip all other visits and those without a number; a number that failed twice appears twice. If
  // the household has a special tag, `tagList` ends with one extra entry that marks the household
  // as special, however many such tags there are.
  return {
    ...common(house),
    code: participant.code,
    communityId,
    communityName,
    name: ownerNames(household),
    phone: ownerPhones(household),
    errPhone: visits.flatMap(({ result, calledPhone }) => (result === 310 && calledPhone) || []).join('/'),
    rightStatus: rightsStatus,
    rightStatusText: rightsTexts[rightsStatus],
    multiHouseFlag: housesOfOwner(household).length > 1,
    lastVisitDate: latest?.visitDate,
    lastVisitResultStr: latest?.visitResultText,
    lastVisitRemark: latest?.remark,
    tagList: special.length ? [...tags, { ...specialHousehold, code: Number(specialHousehold.code), specialFlag: true }] : tags,
    specialTagList: special.map(({ tagCode }) => tagCode),
  }
}
