/*
 * Gives the app the owners of a house and passes on changes to them. The read finds the household
 * by its house and turns its owners into lists of names, phones and identity numbers. The write
 * goes the other way: it joins such lists with slashes into one wish and asks for that change at
 * each household named, without touching the household record here.
 */
import type { PartakerOwner, PartakerOwnerChange } from '@/common/api/partakerHouses'
import { householdByCode, householdByHouse, ownersOf, ownerPhones } from '../../records/communities/households'
import { askForChange } from '../../records/communities/ownerChanges'
import { applicantAtTheDoor } from '../../records/communities/ownersAtTheDoor'
import { questionnaireByKey } from '../../records/questionnaires/projects'
import { fail, service, type Call } from '../../service'

/**
 * Returns an identity number with the day of birth. Other services hide the day, but here the app sends the number back with a change.
 */
const wholeCertCode = (certCode: string) => certCode.replace('*'.repeat(8), '19780316')

export default service({
  'GET /wj/wm/partaker/owner/info': ({ query }): PartakerOwner => {
    questionnaireByKey(query.projectKey)
    const household = householdByHouse(query.addrId)
    const owners = ownersOf(household)
    // `''.split('/')` gives `['']`, so the filter turns a household without phones into an empty
    // list.
    return {
      custCode: household.custCode,
      buildArea: household.buildArea,
      householdInfos: household.residents,
      ownerInfo: {
        names: owners.map(({ name }) => name),
        phoneNums: ownerPhones(household).split('/').filter(Boolean),
        certCodes: owners.map(({ certCode }) => wholeCertCode(certCode)),
      },
    }
  },

  'POST /crm/cust/vt/owner/modify': ({ body, user }: Call<PartakerOwnerChange>) => {
    const {
      ownerInfo: { ownerItem },
      custCode,
      custCodes,
      checkReason: remark,
      fileList,
    } = body
    const { names, phoneNums, certCodes } = ownerItem
    if (!names.length || !phoneNums.length) fail('请填写业主姓名和手机号码')
    const wish = { totalName: names.join('/'), totalPhone: phoneNums.join('/'), totalCertCode: certCodes.join('/') }
    // `map` looks up all codes before the loop starts, so a lookup that throws leaves no request
    // behind for the others.
    for (const household of custCodes.map(householdByCode)) {
      // The other houses keep their own areas.
      const buildArea = (household.custCode === custCode && Number(body.buildArea)) || household.buildArea
      // The area sent counts just for the household with `custCode`. If it is missing, zero or no
      // number, the stored area stays, because 0 and NaN are falsy.
      askForChange(household, { ...wish, ...applicantAtTheDoor(user), buildArea, remark, attach: fileList.map(({ url }) => url) })
    }
  },
})
