import type { VoterHouse } from '@/common/api/pollElectors'
import type { OwnerChange } from '@/features/canvass/ownerChange'

/** Returns the house's fields as they will be once the change is approved. The open visit form shows them already. */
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
