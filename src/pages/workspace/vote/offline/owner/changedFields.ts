import type { VoterHouse } from '@/common/api/pollElectors'
import type { OwnerChange } from '@/features/canvass/ownerChange'

/** The house as it will be once the change has passed, for the visit that goes on meanwhile. */
export function changedFields({ custCode, houseCode }: VoterHouse, { totalName, totalPhone, buildArea }: OwnerChange): Partial<VoterHouse> {
  const fields = {
    custCode,
    houseCode,
    totalName: totalName.join('/'),
    totalPhone: totalPhone.join('/'),
    selfPhoneNumList: totalPhone.map((phone) => ({ phone, flag: true })),
  }
  return buildArea ? { ...fields, buildArea } : fields
}
