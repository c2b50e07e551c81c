/*
 * Converts a voter into the rows that canvassers see. The short row for lists is also the base of
 * the detailed view, which adds wrong numbers, tags, rights and area, so both show the same status
 * and latest visit. Nothing is stored here: each call computes the values from the voter's current
 * visits and tickets.
 */
import type { VoterHouse } from '@/common/api/pollElectors'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { housesOfOwner, ownerNames, ownerPhones } from '../communities/households'
import { isSpecial, tagText } from '../communities/houseTags'
import { joinStatusOf } from './voteCounts'
import { joinCodes, wrongPhones, type Voter } from './voters'

/**
 * The position is the number from `joinStatusOf`, which starts at 1, so the empty first entry has
 * to stay.
 */
const joinTexts = ['', '未投票', '已领未投', '已投票', '已领已投']
export const rightsTexts = ['', '正常', '限制', '删除']

export function houseRow(voter: Voter): VoterHouse {
  const { elector, visits, tickets } = voter
  const { custCode, houseId, houseName, tags } = elector.household
  // Relies on visits being sorted with the earliest first; a house without visits gets undefined,
  // and empty texts below.
  const latest = visits.at(-1)
  // A vote outranks a ballot that was merely handed out: tickets with status 4 and then 2 give 4.
  const joinStatus = joinStatusOf(tickets)
  // Only the first special tag sets the text and colour of the row, while `specialTagList` in the
  // detailed view has the codes of all special tags.
  const special = tags.find(isSpecial)
  return {
    electorCode: elector.code,
    custCode,
    houseCode: String(houseId),
    houseName,
    joinCode: joinCodes(voter),
    joinStatus,
    joinStatusStr: joinTexts[joinStatus],
    totalName: ownerNames(elector.household),
    totalPhone: ownerPhones(elector.household),
    visitResult: latest ? outcomeTexts[latest.result] : '',
    visitDate: latest?.visitDate ?? '',
    remark: latest?.remark ?? '',
    tagText: special ? tagText(special.tagCode) : '',
    bgColor: special ? '#FDF1EF' : '',
    visitRecord: undefined,
    appointments: undefined,
  }
}

/** Returns a house with all details for its own page. */
export function houseDetail(voter: Voter): VoterHouse {
  const { household, subjectCode, rightsStatus } = voter.elector
  const row = houseRow(voter)
  const houses = housesOfOwner(household).length
  return {
    ...row,
    subjectCode,
    errPhone: wrongPhones(voter).join('/'),
    tagList: household.tags.map(({ tagCode, remark }) => ({ code: tagCode, text: tagText(tagCode), remark })),
    specialTagList: household.tags.filter(isSpecial).map(({ tagCode }) => tagCode),
    rightsStatus,
    rightsStatusTxt: rightsTexts[rightsStatus],
    buildArea: household.buildArea,
    houseFlag: houses > 1 ? `是（共${houses}套）` : '否',
    lastVisitDate: row.visitDate,
    lastVisitResultStr: row.visitResult,
  }
}
