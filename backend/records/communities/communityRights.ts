import { collection } from '../../collection'
import { mainCommunity } from './communities'

/** A person of the organisation to whom owners can turn. */
export interface Contact {
  code: string
  name: string
  /** The person's account. */
  phone: string
}

/** How a community verifies the property rights of its owners. */
export interface CommunityRight {
  communityId: number
  /** 1 on, 0 off. */
  openRight: 0 | 1
  showRight: boolean
  contact: { contactCode: string; contactName: string; contactPhone: string }[]
  inputPhoneNumSwitch: boolean
}

export const contacts = collection<Contact>(() => [
  { code: 'CT1001', name: '沈嘉宁', phone: '13800000001' },
  { code: 'CT1002', name: '顾明远', phone: '13800000005' },
  { code: 'CT1003', name: '欧阳静怡', phone: '13800000007' },
  { code: 'CT1004', name: '方志平', phone: '13800000006' },
])

export const communityRights = collection<CommunityRight>(() => [
  {
    communityId: mainCommunity.communityId,
    openRight: 1,
    showRight: true,
    contact: contacts.slice(0, 2).map(({ code, name, phone }) => ({ contactCode: code, contactName: name, contactPhone: phone })),
    inputPhoneNumSwitch: false,
  },
])

/** The settings of a community; off until somebody sets them. */
export function rightOf(communityId: number): CommunityRight {
  const known = communityRights.find((right) => right.communityId === communityId)
  return known ?? { communityId, openRight: 0, showRight: false, contact: [], inputPhoneNumSwitch: false }
}
