import type { HouseOwnerData, OwnerChangeRequest } from '@/common/api/pollElectors'
import { householdByCode, householdByHouse, housesOfOwner, ownerNames, ownerPhones } from '../../records/communities/households'
import { askForChange } from '../../records/communities/ownerChanges'
import { electorOfHouse, electors } from '../../records/electors/electors'
import { addVisit } from '../../records/electors/visits'
import { fail, service, type Call } from '../../service'

const parts = (text: string) => text.split('/').filter(Boolean)
const ownerChanged = 902

export default service({
  'POST /poll/visit/owner/query': ({ body }): HouseOwnerData => {
    const household = householdByHouse(body.houseCode)
    const takesPart = (custCode: string) =>
      !body.subjectCode ||
      electors.some((elector) => elector.subjectCode === body.subjectCode && elector.household.custCode === custCode)
    return {
      ...{ subjectCode: body.subjectCode, custCode: household.custCode, buildArea: household.buildArea },
      ...{ totalName: parts(ownerNames(household)), totalPhone: parts(ownerPhones(household)) },
      ownerHouse: housesOfOwner(household)
        .filter((house) => house !== household && takesPart(house.custCode))
        .map((house) => ({
          ...{ custCode: house.custCode, houseAlias: house.houseName, buildArea: house.buildArea },
          ...{ totalName: ownerNames(house), totalPhone: ownerPhones(house) },
        })),
    }
  },

  'POST /poll/visit/owner/change': ({ body, user }: Call<OwnerChangeRequest>) => {
    const { subjectCode, custCode, reason: remark, proofImg: attach } = body
    if (!body.totalName.length || !body.totalPhone.length) fail('请填写业主姓名和手机号码')
    const [totalName, totalPhone] = [body.totalName.join('/'), body.totalPhone.join('/')]
    for (const { custCode: code, buildArea } of [{ custCode, buildArea: body.buildArea }, ...body.custList]) {
      const household = householdByCode(code)
      const wish = { totalName, totalPhone, buildArea: Number(buildArea) || household.buildArea }
      const applicant = { applySource: '上门服务', applicantName: user.name, applyPhoneNum: user.phone, applyCertCode: '' }
      const change = askForChange(household, { ...wish, ...applicant, attach })
      addVisit(electorOfHouse(subjectCode, code), user, {
        ...{ visitType: 3, result: ownerChanged, remark },
        changeVisit: {
          ...{ originTotalHouse: household.houseName, totalHouse: household.houseName },
          ...{ originTotalName: change.oldTotalName, totalName, originTotalPhone: change.oldTotalPhone, totalPhone },
          ...{ originTotalArea: household.buildArea, totalArea: wish.buildArea },
        },
      })
    }
  },
})
