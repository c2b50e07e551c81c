/*
 * Looks up the owner of a house at the door and takes requests to change that data. A change
 * request goes to askAtTheDoor together with a callback that records it as a visit to the elector.
 */
import type { HouseOwnerData, OwnerChangeRequest } from '@/common/api/pollElectors'
import { householdByHouse } from '../../records/communities/households'
import { askAtTheDoor, ownerData } from '../../records/communities/ownersAtTheDoor'
import { electorOfHouse, electors } from '../../records/electors/electors'
import { addVisit } from '../../records/electors/visits'
import { service, type Call } from '../../service'

const ownerChanged = 902

export default service({
  'POST /poll/visit/owner/query': ({ body: { subjectCode, houseCode } }): HouseOwnerData => {
    // Without a subjectCode there is no meeting to check against, so each household counts as
    // taking part.
    const takesPart = (custCode: string) =>
      !subjectCode || electors.some((elector) => elector.subjectCode === subjectCode && elector.household.custCode === custCode)
    return { subjectCode, ...ownerData(householdByHouse(houseCode), takesPart) }
  },

  'POST /poll/visit/owner/change': ({ body, user }: Call<OwnerChangeRequest>) =>
    askAtTheDoor(body, user, (custCode, changeVisit) =>
      addVisit(electorOfHouse(body.subjectCode, custCode), user, { visitType: 3, result: ownerChanged, remark: body.reason, changeVisit }),
    ),
})
