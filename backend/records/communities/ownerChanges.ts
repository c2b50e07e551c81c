import type { OwnerChangeDetail } from '@/common/api/crm'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day, minutesAgo, now } from '../../time'
import { mainCommunity } from './communities'
import { demoName, demoPhone } from './demoHouseholds'
import { households, ownerCertCodes, ownerNames, ownerPhones, type Household } from './households'
import type { Role } from './residents'

type ChangeRecord = Required<Omit<OwnerChangeDetail, 'communityName' | 'houseId' | 'houseName'>>

/**
 * A request to change what the community holds about a house: its owners, its area, or a family member or tenant. Several names
 * or numbers are joined by "/".
 */
export interface OwnerChange extends ChangeRecord {
  custCode: string
  communityId: number
  identityType: Role
  createDate: string
  checkerName: string
  checkMsg: string
  remark: string
}

/** Creates a request. Unless other data is given, the request contains the present owners and area of the house. */
export function newOwnerChange(household: Household, given: Partial<OwnerChange> & Pick<OwnerChange, 'id' | 'createDate'>): OwnerChange {
  const { custCode, communityId, buildArea } = household
  const owner = { name: ownerNames(household), phone: ownerPhones(household), certCode: ownerCertCodes(household) }
  return {
    custCode,
    communityId,
    identityType: 1,
    checkStatus: 1,
    applySource: '微信公众号',
    applicantName: owner.name.split('/')[0],
    applyPhoneNum: owner.phone.split('/')[0],
    applyCertCode: owner.certCode.split('/')[0],
    oldTotalName: owner.name,
    oldTotalPhone: owner.phone,
    oldBuildArea: buildArea,
    totalName: owner.name,
    totalPhone: owner.phone,
    totalCertCode: owner.certCode,
    buildArea,
    finalName: '',
    finalPhone: '',
    checkerName: '',
    checkMsg: '',
    remark: '',
    attach: [],
    ...given,
  }
}

export const ownerChanges = collection<OwnerChange>(() => {
  const [home, elsewhere] = [true, false].map((main) =>
    households.filter((house) => (house.communityId === mainCommunity.communityId) === main),
  )
  const waiting = [...home!.slice(1, 25), ...elsewhere!.slice(0, 104)].map((household, index) =>
    newOwnerChange(household, {
      id: 70001 + index,
      createDate: index ? dayBefore(index) : minutesAgo(36),
      ...wish(household, index),
    }),
  )
  const audited = home!.slice(0, 30).map((household, index) =>
    newOwnerChange(household, {
      id: 71001 + index,
      createDate: dayBefore(index * 5 + 60),
      checkerName: '沈嘉宁',
      ...outcome(household, index),
    }),
  )
  return [...waiting, ...audited].sort((one, other) => other.createDate.localeCompare(one.createDate))
})

/** Requests a change of this house. The house stays as it is until the change has passed its audit. */
export function askForChange(household: Household, wish: Partial<OwnerChange>): OwnerChange {
  const id = Math.max(...ownerChanges.map((change) => Number(change.id))) + 1
  const change = newOwnerChange(household, { id, createDate: now(), ...wish })
  ownerChanges.unshift(change)
  return change
}

const dayBefore = (index: number) => day(-1 - Math.floor(index / 5), `${9 + (index % 9)}:${10 + ((index * 7) % 50)}`.padStart(5, '0'))

const sources = ['微信公众号', '微信小程序', '上门服务', '电话回访']

/** Returns the change that is requested for a demo house. */
function wish(household: Household, index: number): Partial<OwnerChange> {
  const attach = [1, 2, 3].map((paper) => demoFile(`demo-paper-${paper}.svg`))
  const applySource = sources[index % sources.length]
  const owner = { name: ownerNames(household), phone: ownerPhones(household) }
  if (index === 0) {
    return { applySource, attach, totalName: `${owner.name}/陈国栋`, totalPhone: '13800006027/13800001288', buildArea: 91.02 }
  }
  if (index === 1) return { applySource, applicantName: '', totalPhone: '0571-88000268/0571-88000269/010-88000268' }
  const stranger = {
    totalName: demoName(index * 5 + 2),
    totalPhone: demoPhone(index + 300_000),
    totalCertCode: `330106********${2000 + index}`,
  }
  if (index % 4 === 0) return { applySource, ...stranger, applicantName: stranger.totalName, attach: attach.slice(index % 3) }
  if (index % 4 === 1 || owner.name.endsWith('公司'))
    return { applySource, totalPhone: [owner.phone, stranger.totalPhone].filter(Boolean).join('/') }
  return { applySource, ...stranger, identityType: index % 4 === 2 ? 2 : 3 }
}

/** Returns the audit result of an earlier request: passed, refused or put off. If it has passed, the house has the requested data. */
function outcome(household: Household, index: number): Partial<OwnerChange> {
  if (index >= 27) return { ...wish(household, index), checkStatus: 4, remark: '等待业主补充材料' }
  if (index >= 23) return { ...wish(household, index), checkStatus: 3, checkMsg: '产权材料不清晰或不完整，请重新提交' }
  const applySource = sources[index % sources.length]
  const relative = household.residents.find(({ role }) => role !== 1)
  if (relative) {
    const { name: totalName, role: identityType, certCode: totalCertCode } = relative
    return {
      applySource,
      checkStatus: 2,
      identityType,
      totalName,
      totalCertCode,
      totalPhone: relative.phoneNums[0]?.phoneNum ?? '',
    }
  }
  const before = { oldTotalName: demoName(index * 3 + 1), oldTotalPhone: demoPhone(index + 400_000) }
  return { applySource, checkStatus: 2, ...before, finalName: ownerNames(household), finalPhone: ownerPhones(household) }
}
