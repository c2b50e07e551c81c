import type { VoterHouse } from '@/common/api/pollElectors'
import type { OwnerChange } from '@/features/canvass/ownerChange'

/** The house as it will be once the change has passed, for the visit that goes on meanwhile. */
export const changedFields = ({ custCode, houseCode }: VoterHouse, { totalName, totalPhone, buildArea }: OwnerChange) => ({
  custCode,
  houseCode,
  totalName: totalName.join('/'),
  totalPhone: totalPhone.join('/'),
  selfPhoneNumList: totalPhone.map((phone) => ({ phone, flag: true })),
  ...(buildArea && { buildArea }),
})
