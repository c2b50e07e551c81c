import type { CommunityRight, ManageContact } from '@/common/api/res'
import { collection } from '../../collection'
import { mainCommunity } from './communities'

/** Staff whom a community can name as contacts for its owners. */
export const contacts = collection<ManageContact>(() => [
  { code: 'CT1001', name: '沈嘉宁', phone: '13800000001' },
  { code: 'CT1002', name: '顾明远', phone: '13800000005' },
  { code: 'CT1003', name: '欧阳静怡', phone: '13800000007' },
  { code: 'CT1004', name: '方志平', phone: '13800000006' },
])

/** Settings for verifying the property rights of owners, by community. */
export const communityRights = collection<CommunityRight>(() => [
  {
    communityId: mainCommunity.communityId,
    openRight: 1,
    showRight: true,
    contact: contacts.slice(0, 2).map(({ code, name, phone }) => ({ contactCode: code, contactName: name, contactPhone: phone })),
    inputPhoneNumSwitch: false,
  },
])

/** Returns the settings of a community. All are off until a user sets them. */
export function rightOf(communityId: number): CommunityRight {
  const known = communityRights.find((right) => right.communityId === communityId)
  return known ?? { communityId, openRight: 0, showRight: false, contact: [], inputPhoneNumSwitch: false }
}
