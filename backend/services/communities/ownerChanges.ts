/*
 * Lists requests to change the people or the area of a house, and carries them out once an auditor
 * approves. Approval goes through `carryOut`, which writes to the households and records the final
 * data in the request. Only then does the request get its new status. The list shows the final
 * data of an owner change where there is any and the requested data before that. The number of
 * waiting requests is given to roles with the matching app, while others get 0.
 */
import type { OwnerChangeApply, OwnerChangeAuditForm, OwnerChangeDetail, OwnerChangeQuery } from '@/common/api/crm'
import type { PageOfRows } from '@/common/utils/request'
import { communityById } from '../../records/communities/communities'
import { householdByCode, putResident, setOwners, type Household } from '../../records/communities/households'
import { ownerChanges, type OwnerChange } from '../../records/communities/ownerChanges'
import { roleOf } from '../../records/account/roles'
import { changeArea } from '../../records/electors/votes'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Keyed by `identityType`.
 */
const kinds = { 1: '业主', 2: '家属', 3: '租户' }

const changeById = (id: unknown) => ownerChanges.find((change) => change.id === Number(id)) ?? fail('变更申请不存在')

/** Returns a change as a row of the list. The row names the owners, also if the change concerns a family member or tenant. */
function rowOf(change: OwnerChange): OwnerChangeApply {
  const { id, custCode, communityId, identityType, createDate, applySource, checkStatus, checkerName } = change
  // Decides which fields name the owner: for an owner change these are the final or requested
  // ones, otherwise the `oldTotal…` ones, as the owner stays the same.
  const aboutOwner = identityType === 1
  return {
    id,
    createDate,
    applySource,
    checkStatus,
    checkerName,
    communityName: communityById(communityId).name,
    houseName: householdByCode(custCode).houseName,
    custName: aboutOwner ? change.finalName || change.totalName : change.oldTotalName,
    phoneNum: aboutOwner ? change.finalPhone || change.totalPhone : change.oldTotalPhone,
    certCode: aboutOwner ? change.totalCertCode : change.applyCertCode,
    identityType: kinds[identityType],
  }
}

/**
 * Splits a joined text and drops empty parts: "A/ /B" gives A and B, and a missing text gives an
 * empty list.
 */
const parts = (text = '') => text.split('/').flatMap((part) => part.trim() || [])

/** Writes the people of the change into all these houses, and the new area into the first: the request was made for this house. */
function carryOut(
  change: OwnerChange,
  houses: Household[],
  { ownerName, ownerPhone, ownerCertCode, buildArea }: OwnerChangeAuditForm,
): void {
  // A missing, empty, zero or negative area fails this test and leaves the old one in place.
  if (Number(buildArea) > 0) {
    change.buildArea = Number(buildArea)
    // The caller puts the house of the request first, and only this one gets the area. The change
    // also reaches votes that are still running, but not those that have ended.
    changeArea(houses[0], change.buildArea)
  }
  if (change.identityType === 1) {
    // An empty field counts as not filled in, so the requested name or number is used.
    change.finalName = ownerName || change.totalName
    change.finalPhone = ownerPhone || change.totalPhone
    // Names and numbers are separate lists here, and their order shows which belong together.
    setOwners(houses, parts(change.finalName), parts(change.finalPhone))
  } else {
    // For a family member or tenant, the owner fields of the auditor's form hold the applicant's data. The data of the family member
    // or tenant is in the `total…` fields of the request.
    change.applyPhoneNum = ownerPhone ?? change.applyPhoneNum
    change.applyCertCode = ownerCertCode ?? change.applyCertCode
    change.finalName = change.totalName
    change.finalPhone = change.totalPhone
    // Someone of this name who already lives in the first house is updated under their existing
    // code. Otherwise there is no code, and the person joins as a new resident.
    const known = houses[0].residents.find(({ name }) => name === change.totalName)
    putResident(houses, { name: change.totalName, role: change.identityType, phoneNums: parts(change.totalPhone) }, known?.code)
  }
}

export default service({
  'GET /crm/dm/cust/change/count': ({ user }) =>
    roleOf(user).apps.some(({ code }) => code === 'ownerChangeCheck')
      ? ownerChanges.filter(({ checkStatus }) => checkStatus === 1).length
      : 0,

  'POST /crm/dm/cust/change/record': ({ body }: Call<OwnerChangeQuery>): PageOfRows<OwnerChangeApply> => {
    const { housePhone = '', ownerName = '', checkStatus, identityType, communityIds = [] } = body
    // An empty name matches everything. For a family member or tenant, both the applicant's own
    // name and the owner's name find the request.
    const found = ownerChanges.filter(
      (change) =>
        (!checkStatus || change.checkStatus === checkStatus) &&
        (!identityType || change.identityType === identityType) &&
        (communityIds.length === 0 || communityIds.some((id) => Number(id) === change.communityId)) &&
        [change.totalName, change.oldTotalName, change.finalName].some((name) => name.includes(ownerName)),
    )
    // Filters the finished rows, because the house name and the number to show exist only there.
    // This has to happen before paging, or the totals would count rows that the filter drops.
    const rows = found.map(rowOf).filter(({ houseName, phoneNum }) => `${houseName} ${phoneNum}`.includes(housePhone))
    return pageOf(rows, body)
  },

  'GET /crm/dm/cust/change/apply/detail': ({ query }): Omit<OwnerChangeDetail, 'id'> => {
    const { id: _id, ...change } = changeById(query.id)
    const { houseId, houseName } = householdByCode(change.custCode)
    return { ...change, houseId, houseName, communityName: communityById(change.communityId).name }
  },

  'POST /crm/dm/cust/change/check': ({ body, user }: Call<OwnerChangeAuditForm>) => {
    const change = changeById(body.id)
    // Statuses 1 and 4 are still open. Any other means that a decision was made, and an approved
    // change must not be carried out twice.
    if (change.checkStatus !== 1 && change.checkStatus !== 4) fail('该申请已审核，请勿重复操作')
    const { checkStatus, checkMsg = '', remark = '', custCodes = [] } = body
    // The house of the request comes first, as `carryOut` relies on this for the area. The set
    // keeps that order and drops a repeat: house A with the chosen B and A gives A, B.
    if (checkStatus === 2) carryOut(change, [...new Set([change.custCode, ...custCodes])].map(householdByCode), body)
    // Comes last, so if carrying out fails with an error, the request keeps its open status and
    // can be audited again.
    Object.assign(change, { checkStatus, checkMsg, remark, checkerName: user.name })
  },
})
